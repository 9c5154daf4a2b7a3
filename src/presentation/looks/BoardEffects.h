// What flies about on the board: splinters, sparks, rings and smoke, from the templates of resources/effects. One of
// each kind serves the whole board, as what was thrown goes its own way.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"
#include "engine/draw/Particles.h"
#include "engine/scene/SceneNode.h"

namespace game {

class BoardEffects {
public:
    explicit BoardEffects(Ref<SceneNode> home) : home_(std::move(home)) {}

    // With the sprite in place of the template's own, if one is given. An unknown name shows nothing.
    void play(const std::string& name, Vec3 place, float size = 1, const Ref<Sprite>& sprite = {});

private:
    Ref<SceneNode> home_;
    std::map<std::pair<std::string, const Sprite*>, Ref<Particles>> emitters_;
};

}
