/*
 * Names the states and results of a session and filters its resources and goals. Both filters work
 * on a copy of the list, so the session's own list stays whole while the entries are shared with
 * it.
 */
#include "level/session/AbstractInGameCycleController.h"

#include "engine/base/Describe.h"
#include "level/goals/WinCondition.h"
#include "level/session/InGameResource.h"

namespace game {

DESCRIBE_ENUM(InGameState, notInited, inited, loaded, started, resumed, paused, finished);
DESCRIBE_ENUM(GameResult, unknown, preWin, win, preLoss, loss);
DESCRIBE(AbstractInGameCycleController) { d.base<Scriptlet>(); }

AbstractInGameCycleController::List<InGameResource> AbstractInGameCycleController::
    currentEndedInGameResources() const {
    auto resources = currentInGameResources();
    std::erase_if(resources, [](auto& resource) { return !resource->isEnded(); });
    return resources;
}

AbstractInGameCycleController::List<WinCondition> AbstractInGameCycleController::
    currentUnexecutedWinConditions() const {
    auto goals = currentWinConditions();
    // Drops the goals that are met; what remains may include optional ones.
    std::erase_if(goals, [](auto& goal) { return goal->checkOnWin(); });
    return goals;
}

}
