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
    auto& event = eventController();
    if (level && event->isTargetLevel(*level->currentLvl()) && event->levelsProgress() < event->maxProgress())
        event->setLevelsProgress(event->levelsProgress() + 1);
}

}
