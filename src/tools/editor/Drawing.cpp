#include "tools/editor/Drawing.h"

namespace game::editor {

// A line covers the pixels whose corner it is given.
void Drawing::drawLine(Vec2 a, Vec2 b, const Colour& colour, float width) {
    Colour before = std::exchange(Gui::colour, colour);
    Vec2 way = (b - a).normalised(), half = Vec2(-way.y, way.x) * 0.5f;
    Gui::line(a + half, b + half, width);
    Gui::colour = before;
}

}
