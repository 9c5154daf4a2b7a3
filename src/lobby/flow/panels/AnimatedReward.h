// Copies of its pictures fly from a sign of the lobby to something else, in real time.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"

namespace game {

class AnimatedReward : public Scriptlet {
public:
    static constexpr double duration = 0.6, interval = 0.12; // seconds: of a flight, from picture to picture

    std::vector<Ref<SceneNode>> pictures;

    void play(Action<> callback, Ref<SceneNode> destination); // called once the last one is there

    static void describe(Describe<AnimatedReward>&);
};

}
