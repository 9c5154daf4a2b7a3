// Lines over the game, for developers, in a component's onGui hook. Without a colour they have that of the Gui.
#pragma once

#include "core/game.h"
#include "engine/ui/Gui.h"

namespace game::editor {

class Drawing {
public:
    static void drawLine(Vec2 a, Vec2 b, const Colour& colour, float width = 1);
    static void drawLine(Vec2 a, Vec2 b, float width = 1) { drawLine(a, b, Gui::colour, width); }
    // From corner to corner.
    static void drawLine(const Rect& rect, const Colour& colour, float width = 1) {
        drawLine(rect.min(), rect.max(), colour, width);
    }
    static void drawLine(const Rect& rect, float width = 1) { drawLine(rect, Gui::colour, width); }
};

}
