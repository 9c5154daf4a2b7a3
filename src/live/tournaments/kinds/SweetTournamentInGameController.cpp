/*
 * A won level scores one point or, at stage 0, only tries to sign the player up.
 */
#include "live/tournaments/kinds/SweetTournamentInGameController.h"

namespace game {

void SweetTournamentInGameController::onLevelWon() {
    if (controller()->stage() == 0) {
        if (controller()->signUpForTournamentIsPossible()) controller()->signUpForTournament();
        return;
    }
    scores = 1;
    saveScores();
    tellLevelCompleted(0);
}

}
