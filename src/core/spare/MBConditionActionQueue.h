// A queue of condition actions that is set up in scene data. It ends with this component.
#pragma once

#include "core/spare/BaseConditionActionQueue.h"
#include "core/spare/MBConditionAction.h"

namespace game {

class MBConditionActionQueue : public Scriptlet, public BaseConditionActionQueue {
public:
    void executeActionQueue() { run(); }

    void onFrame() override; // looks whether the running action is still there
    void onDestroy() override { stop(); }
    static void describe(Describe<MBConditionActionQueue>& d);

private:
    int count() const override { return int(conditionsList_.size()); }
    IConditionAction* action(int index) const override { return conditionsList_[index].get(); }

    std::vector<Ref<MBConditionAction>> conditionsList_;
};

}
