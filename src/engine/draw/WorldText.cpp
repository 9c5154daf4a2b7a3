/*
 * Shows a text centred on its node; bounds() and draw() both reach the layout through drawn(),
 * which first hands the current text and size to `drawn_`.
 */
#include "engine/draw/WorldText.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(WorldText) {
    d.base<Renderer>().implements<Tinted>();
    d.field("text", &WorldText::text);
    d.field("colour", &WorldText::colour);
    d.field("size", &WorldText::size);
}

DrawnText& WorldText::drawn() const {
    TextStyle style;
    style.size = size;
    drawn_.set(text, style, {});
    return drawn_;
}

Bounds WorldText::bounds() const {
    if (text.empty()) return {};
    Vec2 extent = drawn().layout().size();
    // An extent of 4 by 2 starts at (-2, -1), so the node sits in the middle.
    return boundsOf({-extent / 2, extent});
}

void WorldText::draw(Brush& brush) {
    brush.use(sharedMaterial());
    drawn().draw(brush, node()->world(), {.colour = colour});
}

}
