// Makes bytes fewer without a loss. Pixels of drawn art shrink to a twentieth, and come back faster than a disk would
// give them whole.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

class Compression {
public:
    static Bytes pack(std::span<const uint8_t> bytes);
    static bool isPacked(std::span<const uint8_t> bytes);
    static Bytes unpack(std::span<const uint8_t> packed); // throws DamagedData
};

}
