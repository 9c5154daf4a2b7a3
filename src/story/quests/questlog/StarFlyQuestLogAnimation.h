#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// The stars of a price fly from their counter into the row of the task.
class StarFlyQuestLogAnimation : public Scriptlet {
public:
    Ref<SceneNode> star; // copied for each
    float tweenTime = 0.6f, interval = 0.15f;

    void fly(int count, Ref<SceneNode> target, Action<> onLanded); // called once, with the last one

    static void describe(Describe<StarFlyQuestLogAnimation>&);
};

}
