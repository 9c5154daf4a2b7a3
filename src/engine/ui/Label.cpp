/*
 * Draws a text within the graphic's rectangle, with a rim if the node has an enabled Shadow.
 * Painting and measuring both go through drawn(), which hands over the present fields first.
 */
#include "engine/ui/Label.h"

#include "engine/draw/Brush.h"
#include "engine/ui/Shadow.h"

namespace engine {

DESCRIBE(Label) {
    d.base<Graphic>();
    d.field("text", &Label::text);
    d.field("size", &Label::size);
    d.field("align", &Label::align);
    d.field("wrap", &Label::wrap);
    d.field("shrink", &Label::shrink);
    d.field("font", &Label::font);
}

DrawnText& Label::drawn() const {
    // Set on each use, so a size asked for right after a change of text is already the new one.
    drawn_.set(text, {.font = font, .size = size, .align = align, .wrap = wrap, .shrink = shrink},
               rect().size());
    return drawn_;
}

void Label::paint(Brush& brush, const Colour& shown) {
    if (text.empty()) return;
    TextLook look{.colour = shown};
    if (auto shadow = node()->get<Shadow>(); shadow && shadow->isEnabled()) {
        look.rimColour = shadow->colour;
        look.rim = shadow->outline;
        look.rimOffset = shadow->offset;
    }
    Affine place = node()->world();
    // The text starts from the rectangle's lower left corner, not from the node's origin.
    place.origin = place.point(rect().min());
    drawn().draw(brush, place, look);
}

}
