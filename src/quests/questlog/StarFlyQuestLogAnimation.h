// The stars of a price fly from their counter into the row of the task.
#pragma once

#include "quests/questlog/QuestLogAnimation.h"

namespace game {

class StarFlyQuestLogAnimation : public QuestLogAnimation {
public:
    Ref<SceneNode> star; // copied for each

    void startAnimation(Ref<SceneNode> row) override;
    static void describe(Describe<StarFlyQuestLogAnimation>&);

private:
    void fly(int count, const Ref<SceneNode>& target, Action<> onLanded); // called once, with the last one
};

}
