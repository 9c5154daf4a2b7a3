// Old checksums that names and protocols still ask for. They protect nothing; Sha256 does.
#pragma once

#include "core/game.h"
#include "engine/base/Bytes.h"

namespace game {

class Digest {
public:
    static Bytes md5(std::string_view text);       // 16 bytes
    static Bytes sha1(std::string_view text);      // 20
    static std::string toHex(const Bytes& digest); // small letters
};

}
