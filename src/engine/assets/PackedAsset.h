// An asset as it lies in a bundle.
#pragma once

#include "engine/assets/Data.h"

namespace engine {

struct PackedAsset {
    std::string path; // with its ending
    std::string type; // the name of its class
    Data fields = {};
    Bytes bytes = {};  // given to Asset::onBytes
    Bytes packed = {}; // the same in a better form that Compression::unpack() knows, if there is one
};

}
