/*
 * Draws the whole of a texture into its node's rectangle, in the colour that paint is given.
 */
#include "engine/ui/RawImage.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(RawImage) {
    d.base<Graphic>();
    d.field("texture", &RawImage::texture);
}

void RawImage::paint(Brush& brush, const Colour& shown) {
    if (!texture) return;
    brush.draw(*texture, Rect(0, 0, float(texture->width), float(texture->height)), node()->world(), rect(),
               shown);
}

}
