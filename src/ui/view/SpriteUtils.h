#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"

namespace game {

class SpriteUtils {
public:
    static constexpr int Whole = std::numeric_limits<int>::max();

    // Of the texture from its lower left, which is the sprite's place. One texture gives one sprite, whatever size is
    // asked for later. Absent without a texture.
    static Ref<Sprite> CreateSprite(const Ref<Texture>& texture, int width = Whole, int height = Whole);
    static void ClearSpriteCache();
};

}
