/*
 * Cuts sprites from textures and keeps one per texture in a static cache until that is cleared.
 */
#include "ui/bundles/SpriteUtils.h"

namespace game {

namespace {

std::unordered_map<Ref<Texture>, Ref<Sprite>>& cache() {
    static std::unordered_map<Ref<Texture>, Ref<Sprite>> sprites;
    return sprites;
}

}

Ref<Sprite> SpriteUtils::createSprite(const Ref<Texture>& texture, int width, int height) {
    if (!texture) return {};
    auto& sprite = cache()[texture];
    if (!sprite) {
        // Clamped to the texture: 100 by 1000 asked of a 512 by 256 one gives 100 by 256.
        Rect part(0, 0, float(std::min(width, texture->width)), float(std::min(height, texture->height)));
        sprite = Sprite::create(texture, part, {0, 0});
    }
    return sprite;
}

void SpriteUtils::clearSpriteCache() { cache().clear(); }

}
