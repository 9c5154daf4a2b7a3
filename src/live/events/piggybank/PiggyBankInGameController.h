// Puts the gold of a won level into the pig, and shows it before the win's window.
#pragma once

#include "level/Events.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/piggybank/PiggyBankBlobController.h"
#include "live/events/piggybank/PiggyBankController.h"

namespace game {

class PiggyBankInGameController : public BaseSinglePlayerInGameController<PiggyBankController> {
public:
    Ref<PiggyBankBlobController> blobController;

    static void describe(Describe<PiggyBankInGameController>&);

protected:
    void onActivateEvent() override { listen<LevelWon>({this, &PiggyBankInGameController::onWon}); }

private:
    void onWon(const LevelWon&);
    void showBlobScenario();
};

}
