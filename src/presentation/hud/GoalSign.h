// A goal on the HUD: what is to be collected, how much is left, and a tick that is stamped on it once it is reached.
#pragma once

#include "engine/ui/Label.h"
#include "level/goals/WinCondition.h"
#include "presentation/looks/GoalIcon.h"

namespace game {

class GoalSign : public Scriptlet {
public:
    Ref<GoalIcon> icon;
    Ref<Label> count;
    Ref<SceneNode> tick;

    void setGoal(const std::shared_ptr<WinCondition>& goal);
    const WinCondition* goal() const { return goal_.get(); }
    void pulse();             // something has landed
    void flash(double delay); // the tick
    Event<> reached;

    // Of what flies here: whether more has to set off.
    bool awaitsMore() const { return goal_->remaining() > flying_; }
    void onFlight(int change) { flying_ += change; }

    static void describe(Describe<GoalSign>&);

private:
    void showProgress();
    void stamp();

    std::shared_ptr<WinCondition> goal_;
    int flying_ = 0;
};

}
