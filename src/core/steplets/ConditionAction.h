// The usual base of condition actions. One that does something overrides StartAction and ends its work, in the same
// call or later, with OnActionComplete.
#pragma once

#include "core/steplets/IConditionAction.h"

namespace game {

class ConditionAction : public virtual IConditionAction {
public:
    Event<IConditionAction*, ActionStatus>& ActionComplete() override { return actionComplete_; }
    bool CheckCondition() override { return true; }
    bool StartAction() override { return CheckCondition(); }
    bool IsActive() { return CheckCondition(); }
    void OnActionComplete(ActionStatus status) { actionComplete_.raise(this, status); }

private:
    Event<IConditionAction*, ActionStatus> actionComplete_;
};

}
