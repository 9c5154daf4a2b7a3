#include "level/session/AbstractInGameCycleController.h"

#include "engine/base/Describe.h"
#include "level/goals/WinCondition.h"
#include "level/session/InGameResource.h"

namespace game {

DESCRIBE(AbstractInGameCycleController) { d.base<Scriptlet>(); }

AbstractInGameCycleController::List<InGameResource> AbstractInGameCycleController::
    CurrentEndedInGameResources() const {
    auto resources = CurrentInGameResources();
    std::erase_if(resources, [](auto& resource) { return !resource->isEnded(); });
    return resources;
}

AbstractInGameCycleController::List<WinCondition> AbstractInGameCycleController::
    CurrentUnexecutedWinConditions() const {
    auto goals = CurrentWinConditions();
    std::erase_if(goals, [](auto& goal) { return goal->checkOnWin(); });
    return goals;
}

}
