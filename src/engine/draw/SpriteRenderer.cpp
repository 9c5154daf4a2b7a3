/*
 * Draws one sprite with the node's transform and reports matching bounds, both mirrored alike by
 * flipX.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(SpriteRenderer) {
    d.base<Renderer>().implements<Tinted>();
    d.field("sprite", &SpriteRenderer::sprite);
    d.field("colour", &SpriteRenderer::colour);
    d.field("flipX", &SpriteRenderer::flipX);
}

Bounds SpriteRenderer::bounds() const {
    if (!sprite) return {};
    Rect area = sprite->bounds();
    // Mirrored about the node: from -1 to 3 becomes from -3 to 1, so the old right end gives the
    // new left.
    if (flipX) area.x = -area.max().x;
    return boundsOf(area);
}

void SpriteRenderer::draw(Brush& brush) {
    if (!sprite) return;
    brush.use(sharedMaterial());
    Affine place = node()->world();
    if (flipX) place.x = -place.x;
    brush.draw(*sprite, place, colour);
}

}
