#include "live/tournaments/kinds/AttemptTournamentInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "live/tournaments/kinds/AttemptSubTargetsController.h"
#include "live/tournaments/kinds/AttemptTournamentBlobController.h"

namespace game {

int AttemptTournamentInGameController::failedTries() const {
    return std::clamp(controller_->attempt() - int(isCounted_), 0,
                      int(AttemptTournamentController::attemptScores.size()) - 1);
}

void AttemptTournamentInGameController::onFirstMove() {
    controller_->setAttempt(controller_->attempt() + 1);
    isCounted_ = true;
}

void AttemptTournamentInGameController::onLevelWon() {
    int failed = failedTries();
    // Who goes on with "Next" is in a group before he has read so.
    bool isQualifying = !controller_->isInGroup() &&
                        controller_->storedState() == BaseTournamentController::States::Qualifying;
    if (!isQualifying && failed == 0) controller_->addGoldMedal();
    scores = winBrings();
    blobMedal_ = failed;
    blobScores_ = isQualifying ? 0 : scores;
    saveScores();
    if (isQualifying) controller_->scoresToShowInLobbyIconAnim = 0;
    if (auto bubble = S::di<AttemptTournamentBlobController>()) bubble->showBlob();
    if (controller_->stage() == 0 && controller_->signUpForTournamentIsPossible())
        controller_->signUpForTournament();
    if (!isQualifying) static_cast<AttemptSubTargetsController&>(controller_->subTargets()).countLevel();
    controller_->setAttempt(0);
    isCounted_ = false;
}

}
