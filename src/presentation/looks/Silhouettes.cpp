/*
 * Cuts a sprite's rectangle out of its texture, turns it white and keeps the result under the
 * sprite's address, so that asking again returns the same picture.
 */
#include "presentation/looks/Silhouettes.h"

namespace game {

const Ref<Sprite>& Silhouettes::of(const Ref<Sprite>& sprite) {
    if (!sprite) return sprite; // of a part that its whole is drawn for
    auto& white = known_[sprite.get()];
    if (white) return white;
    const Rect& rect = sprite->rect;
    Ref<Texture> texture(
        new Texture(sprite->texture->cut(int(rect.x), int(rect.y), int(rect.width), int(rect.height))));
    // Alpha up to 127 becomes 0, 128 becomes 1 and 255 stays 255: faint pixels vanish and solid
    // ones remain.
    for (Pixel& p : texture->pixels()) p = {255, 255, 255, uint8_t(std::max(0, 2 * p.a - 255))};
    texture->apply();
    white = Sprite::create(texture, {{}, rect.size()}, sprite->pivot);
    white->pixelsPerUnit = sprite->pixelsPerUnit;
    return white;
}

}
