// Hands the events of the clips on its node to another node, which has to know them.
#pragma once

#include "core/game.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"

namespace game {

class AnimationEventProxy : public Scriptlet {
public:
    Ref<SceneNode> target;
    static void describe(Describe<AnimationEventProxy>&);

private:
    template<size_t event> void forward(const Value& argument);
};

// Lets an event of one animator's clip set a trigger of others: "1 show" is for the second one.
class AnimationStarter : public Scriptlet {
public:
    std::vector<Ref<Animator>> dstAnimators;
    void onSomeAnimEvent(const std::string& numberAndTrigger);
    static void describe(Describe<AnimationStarter>&);
};

}
