/*
 * Moves the event on by one level when the level just won is the one that was next.
 */
#include "live/events/levelschain/LevelsChainSingleEventInGameController.h"

#include "level/session/LobbyToInGamePasser.h"

namespace game {

DESCRIBE(LevelsChainSingleEventInGameController) { d.base<Scriptlet>(); }

void LevelsChainSingleEventInGameController::onActivateEvent() {
    listen<LevelWon>({this, &LevelsChainSingleEventInGameController::winLevel});
}

void LevelsChainSingleEventInGameController::winLevel(const LevelWon&) {
    auto next = eventController()->currentLevel();
    auto won = LobbyToInGamePasser::instance()->lastRunnedLvl;
    // Levels are compared by name; winning another one, or having no next one, leaves the progress
    // as it is.
    if (next && won && next->name() == won->name())
        eventController()->setLevelsProgress(eventController()->levelsProgress() + 1);
}

}
