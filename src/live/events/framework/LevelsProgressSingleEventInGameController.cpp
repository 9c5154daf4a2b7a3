#include "live/events/framework/LevelsProgressSingleEventInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(LevelsProgressSingleEventInGameController) { d.base<Scriptlet>(); }

void LevelsProgressSingleEventInGameController::onActivateEvent() {
    listen<LevelWon>({this, &LevelsProgressSingleEventInGameController::winLevel});
}

void LevelsProgressSingleEventInGameController::winLevel(const LevelWon&) {
    auto level = S::di<AbstractInGameCycleController>();
    if (level && eventController()->isTargetLevel(*level->currentLvl()))
        eventController()->setLevelsProgress(eventController()->levelsProgress() + 1);
}

}
