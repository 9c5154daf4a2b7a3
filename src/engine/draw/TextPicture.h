// Draws a laid-out text into a picture, with its rim or shadow.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/draw/TextLayout.h"

namespace engine {

struct TextLook {
    Colour colour; // of letters without a colour tag

    // The same letters once more, below: so much thicker all around, and moved. Lengths are those of the layout.
    Colour rimColour{0, 0, 0, 0};
    float rim = 0;
    Vec2 rimOffset{};

    friend bool operator==(const TextLook&, const TextLook&) = default;
};

struct TextPicture {
    Picture picture;
    Vec2 corner; // where its lower left lies in the layout's box

    // `scale`: pixels for each unit of the layout.
    static TextPicture draw(const TextLayout& layout, const TextLook& look, float scale);
};

}
