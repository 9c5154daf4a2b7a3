// A goal on the HUD: what is to be collected, how much is left, and a tick once it is reached.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/goals/WinCondition.h"

namespace game {

class GoalSign : public Scriptlet {
public:
    Ref<Image> icon;
    Ref<Label> count;
    Ref<SceneNode> tick;

    void setGoal(const std::shared_ptr<WinCondition>& goal);
    const WinCondition* goal() const { return goal_.get(); }
    void pulse(); // something has landed

    static void describe(Describe<GoalSign>&);

private:
    void showProgress();

    std::shared_ptr<WinCondition> goal_;
};

}
