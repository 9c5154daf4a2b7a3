#include "live/tournaments/kinds/SweetTournamentInGameController.h"

namespace game {

void SweetTournamentInGameController::onLevelWon() {
    if (controller()->stage() == 0 && controller()->signUpForTournamentIsPossible())
        return controller()->signUpForTournament();
    scores = 1;
    saveScores();
    tellLevelCompleted(0);
}

}
