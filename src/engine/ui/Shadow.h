// Draws the graphic of its node once more, below it: moved by the offset, and for letters so much thicker.
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class Shadow : public Scriptlet {
public:
    Colour colour{0, 0, 0, 0.5f};
    Vec2 offset;
    float outline = 0; // in units of the canvas
    static void describe(Describe<Shadow>&);
};

}
