/*
 * Tops up the moves that have run out while the game is paused, then asks again what has ended.
 * Play resumes if nothing has; otherwise the game is finished.
 */
#include "level/bots/BotLoseScenario.h"

namespace game {

DESCRIBE(BotLoseScenario) {
    d.base<BaseInGameStateObserverElement>();
    d.field("stepAdd", &BotLoseScenario::stepAdd);
}

void BotLoseScenario::onPreLose() {
    inGameCycleController->pause();
    for (auto& resource : inGameCycleController->currentEndedInGameResources())
        if (resource->isMoves()) resource->modifyAmount(stepAdd);
    if (inGameCycleController->currentEndedInGameResources().empty())
        inGameCycleController->resume();
    else
        inGameCycleController->finishGame();
}

}
