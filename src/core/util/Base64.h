// Bytes as plain text, and back.
#pragma once

#include "core/game.h"
#include "engine/base/Bytes.h"

namespace game {

class Base64 {
public:
    static std::string encode(std::span<const uint8_t> bytes);
    // Nothing when the text is no Base64. White space in it doesn't matter.
    static std::optional<Bytes> decode(std::string_view text);
};

}
