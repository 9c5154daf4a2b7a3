// The shapes of pictures in plain white, without their soft shadows: for rims and flashes. Each is made once.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"

namespace game {

class Silhouettes {
public:
    const Ref<Sprite>& of(const Ref<Sprite>& sprite);

private:
    std::map<const Sprite*, Ref<Sprite>> known_;
};

}
