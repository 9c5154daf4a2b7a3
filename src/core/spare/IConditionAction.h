// A step that may apply, and that reports in its own time when its work is done.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

enum class ActionStatus { Success, Fail };

class IConditionAction {
public:
    virtual ~IConditionAction() = default;
    virtual Event<IConditionAction*, ActionStatus>& actionComplete() = 0;
    virtual bool checkCondition() = 0;
    virtual bool startAction() = 0; // false when it doesn't apply and did nothing
};

}
