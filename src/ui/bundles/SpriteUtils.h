// Sprites from textures that arrive while the game runs.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"

namespace game {

class SpriteUtils {
public:
    static constexpr int whole = std::numeric_limits<int>::max();

    // Of the texture from its lower left, which is the sprite's place. One texture gives one sprite, whatever size is
    // asked for later. Absent without a texture.
    static Ref<Sprite> createSprite(const Ref<Texture>& texture, int width = whole, int height = whole);
    static void clearSpriteCache();
};

}
