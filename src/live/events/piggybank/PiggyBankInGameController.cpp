#include "live/events/piggybank/PiggyBankInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/FMInGameCycleController.h"
#include "presentation/scenarios/WinScenario.h"

namespace game {

DESCRIBE(PiggyBankInGameController) {
    d.base<Scriptlet>();
    d.field("blobController", &PiggyBankInGameController::blobController);
}

void PiggyBankInGameController::onWon(const LevelWon&) {
    auto session = S::di<AbstractInGameCycleController>();
    auto win = session ? session->node()->get<WinScenario>() : nullptr;
    if (win && !eventController()->isFull() && !session->currentLvl()->isBonusLevel())
        win->addViralScenario({this, &PiggyBankInGameController::showBlobScenario});
}

void PiggyBankInGameController::showBlobScenario() {
    int before = eventController()->currentProgress();
    int gold = S::di<AbstractInGameCycleController>().as<FMInGameCycleController>()->preWin()->totalReward() *
               eventController()->multiplier();
    eventController()->addProgress(gold);
    if (blobController) blobController->showBlob({before, eventController()->currentProgress(), gold});
}

}
