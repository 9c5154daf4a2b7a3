// What each drawn pixel is multiplied by: a colour in four bytes r, g, b, a with alpha multiplied in. Ink that only
// adds its light has alpha 0, so that one rule draws both blends.
#pragma once

#include "engine/assets/Blend.h"
#include "engine/base/Colour.h"

namespace engine {

using Ink = uint32_t;

constexpr Ink whiteInk = 0xffffffff, whiteLight = 0x00ffffff;

inline Ink inkOf(const Colour& colour, Blend blend = Blend::Alpha) {
    float alpha = std::clamp(colour.a, 0.f, 1.f);
    auto byte = [alpha](float part) { return Ink(std::clamp(part, 0.f, 1.f) * alpha * 255 + 0.5f); };
    Ink parts = byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16;
    return blend == Blend::Add ? parts : parts | byte(1) << 24;
}

}
