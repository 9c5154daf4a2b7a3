/*
 * Runs a tournament that skips introduction and qualifying and goes straight to Main. At stage 0
 * the player has no group yet; openIntroduction() or a won level then signs up, and
 * onSigningUpSuccess() enters Main.
 */
#include "live/tournaments/kinds/SweetTournamentController.h"

#include "live/tournaments/kinds/SweetTournamentInGameController.h"

namespace game {

DESCRIBE(SweetTournamentController) { d.base<RuxaBaseTournamentController>(); }

std::shared_ptr<TournamentInGameController> SweetTournamentController::newInGameController() {
    return std::make_shared<SweetTournamentInGameController>(Ref(this));
}

// Until the player is in a group the manager asks again with each scene.
bool SweetTournamentController::startTournament() {
    return stage() > 0 && RuxaBaseTournamentController::startTournament();
}

bool SweetTournamentController::isReadyToJoin() const {
    return RuxaBaseTournamentController::isReadyToJoin() ||
           (conditionsForStartAreMet() && signUpForTournamentIsPossible());
}

void SweetTournamentController::onSigningUpSuccess(const JSONNode& data) {
    // Must be asked before the state is set below, or the conversation would never be called for.
    if (storedState() != States::Main)
        windows()->setNeedToShowStartConversation(true); // it may be answered twice
    setCurrentState(States::Main);
    updateTournamentInfo(data);
}

// Nobody has to qualify.
void SweetTournamentController::nextState() {
    RuxaBaseTournamentController::nextState();
    // The base may step into either of these; both are passed over at once.
    if (is(States::Introduction) || is(States::Qualifying)) setCurrentState(States::Main);
}

void SweetTournamentController::openRewardPopup(Action<> opened, Action<> closed) {
    // Place 3 still opens the window. From place 4 on the state moves on without one, and closed()
    // is called all the same so that the caller can continue.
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
