// Makes painted pictures much smaller than Compression does, with a loss that nobody sees: colours as in a .jpg, alpha
// as it was. Compression::unpack() brings back the pixels.
#pragma once

#include "engine/assets/Picture.h"

namespace engine {

class PictureCompression {
public:
    static Bytes pack(const Picture& picture);
    static bool isPacked(std::span<const uint8_t> bytes);
    static Bytes unpack(std::span<const uint8_t> packed); // throws DamagedData
};

}
