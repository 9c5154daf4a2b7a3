// The usual base of condition actions. One that does something overrides startAction and ends its work, in the same
// call or later, with onActionComplete.
#pragma once

#include "core/spare/IConditionAction.h"

namespace game {

class ConditionAction : public virtual IConditionAction {
public:
    Event<IConditionAction*, ActionStatus>& actionComplete() override { return actionComplete_; }
    bool checkCondition() override { return true; }
    bool startAction() override { return checkCondition(); }
    bool isActive() { return checkCondition(); }
    void onActionComplete(ActionStatus status) { actionComplete_.raise(this, status); }

private:
    Event<IConditionAction*, ActionStatus> actionComplete_;
};

}
