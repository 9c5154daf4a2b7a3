#include "live/tournaments/kinds/SweetTournamentController.h"

#include "live/tournaments/kinds/SweetTournamentInGameController.h"

namespace game {

DESCRIBE(SweetTournamentController) { d.base<RuxaBaseTournamentController>(); }

std::shared_ptr<TournamentInGameController> SweetTournamentController::newInGameController() {
    return std::make_shared<SweetTournamentInGameController>(Ref(this));
}

bool SweetTournamentController::startTournament() {
    if (!RuxaBaseTournamentController::startTournament()) return false;
    if (stage() == 0 && signUpForTournamentIsPossible()) signUpForTournament();
    return true;
}

void SweetTournamentController::onSigningUpSuccess(const JSONNode& data) {
    windows()->setNeedToShowStartConversation(true);
    setCurrentState(States::Main);
    updateTournamentInfo(data);
}

// Nobody has to qualify.
void SweetTournamentController::nextState() {
    RuxaBaseTournamentController::nextState();
    if (is(States::Introduction) || is(States::Qualifying)) setCurrentState(States::Main);
}

void SweetTournamentController::openRewardPopup(Action<> opened, Action<> closed) {
    if (myPlace() <= lastRewardedPlace)
        return RuxaBaseTournamentController::openRewardPopup(std::move(opened), std::move(closed));
    nextState();
    closed();
}

void SweetTournamentController::openIntroduction(Action<> done) {
    if (!signUpForTournamentIsPossible())
        stopTournament();
    else if (stage() == 0)
        signUpForTournament();
    done();
}

}
