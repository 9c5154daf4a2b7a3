// The effects of a list of tasks, by their names.
#pragma once

#include "quests/questlog/QuestLogAnimation.h"

namespace game {

class QuestLogAnimationController : public Scriptlet {
public:
    std::vector<Ref<QuestLogAnimation>> questLogAnimations;

    Ref<QuestLogAnimation> getAnimation(const std::string& name) const; // absent when there is none
    // On all of these nodes at the same time. Ends with the last of them; at once, with an error, when there is no such effect.
    Steplet play(std::string name, std::vector<Ref<SceneNode>> nodes);

    static void describe(Describe<QuestLogAnimationController>&);
};

}
