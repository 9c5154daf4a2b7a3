// A step that may apply, and that reports in its own time when its work is done.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

enum class ActionStatus { Success, Fail };

class IConditionAction {
public:
    virtual ~IConditionAction() = default;
    virtual Event<IConditionAction*, ActionStatus>& ActionComplete() = 0;
    virtual bool CheckCondition() = 0;
    virtual bool StartAction() = 0; // false when it doesn't apply and did nothing
};

}
