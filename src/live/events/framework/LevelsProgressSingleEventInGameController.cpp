#include "live/events/framework/LevelsProgressSingleEventInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(LevelsProgressSingleEventInGameController) { d.base<Scriptlet>(); }

void LevelsProgressSingleEventInGameController::onActivateEvent() {
    listen<LevelWon>({this, &LevelsProgressSingleEventInGameController::winLevel});
}

void LevelsProgressSingleEventInGameController::winLevel(const LevelWon&) {
    auto session = S::di<AbstractInGameCycleController>();
    if (session && session->currentLvl() && eventController()->isTargetLevel(*session->currentLvl()))
        eventController()->setLevelsProgress(eventController()->levelsProgress() + 1);
}

}
