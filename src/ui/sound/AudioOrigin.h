// Where a sound's clip comes from.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"

namespace game {

// Tells how the clip is to be found. ResourceFile is the default below, so an origin that names no
// type means that.
enum class ResourceLocationType { ResourceFile, BundleFile, Clip };

struct AudioOrigin {
    ResourceLocationType locationType = ResourceLocationType::ResourceFile;
    std::string path;
    std::string assetBundleName;

    static void describe(Describe<AudioOrigin>&);
};

}
