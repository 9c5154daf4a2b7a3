#include "live/tournaments/core/RuxaBaseTournamentController.h"

#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(RuxaBaseTournamentController) {
    d.base<BaseTournamentController>();
    d.field("preLoseInfoPopup", &RuxaBaseTournamentController::preLoseInfoPopup).tag("names", "popups");
}

void RuxaBaseTournamentController::init() {
    BaseTournamentController::init();
    inGameController_ = newInGameController();
    inGameController_->listen();
}

// The server may answer late, when a level runs already.
void RuxaBaseTournamentController::onEnable() {
    BaseTournamentController::onEnable();
    if (inGameController_) inGameController_->join();
}

bool RuxaBaseTournamentController::showPreLoseInfoPopup() const {
    return Prefs::getInt(showPreLosePref(), 1) == 1;
}
void RuxaBaseTournamentController::setShowPreLoseInfoPopup(bool isWanted) {
    Prefs::setInt(showPreLosePref(), isWanted ? 1 : 0);
}

}
