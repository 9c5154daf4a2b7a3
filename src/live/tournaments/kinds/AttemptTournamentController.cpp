#include "live/tournaments/kinds/AttemptTournamentController.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "live/tournaments/kinds/AttemptSubTargetsController.h"
#include "live/tournaments/kinds/AttemptTournamentInGameController.h"

namespace game {

static constexpr const char *medalsKey = "_gold", *attemptKey = "_attemptCount";

DESCRIBE(AttemptTournamentController) { d.base<TournamentControllerWithSubTargets>(); }

std::shared_ptr<TournamentInGameController> AttemptTournamentController::newInGameController() {
    return std::make_shared<AttemptTournamentInGameController>(Ref(this));
}
std::unique_ptr<TournamentSubTargetsController> AttemptTournamentController::newSubTargets() {
    return std::make_unique<AttemptSubTargetsController>(*this);
}

int AttemptTournamentController::goldMedals() const {
    return id().empty() ? 0 : D::i<IPersistentPrefs>()->getSum(prefix() + medalsKey);
}
void AttemptTournamentController::setGoldMedals(int medals) {
    if (!id().empty()) D::i<IPersistentPrefs>()->addToSum(prefix() + medalsKey, medals - goldMedals());
    somethingChanged.raise();
}

int AttemptTournamentController::attempt() const {
    if (id().empty()) return 0;
    return std::clamp(D::i<IPersistentPrefs>()->getInt(prefix() + attemptKey, 0), 0,
                      int(attemptScores.size()));
}
void AttemptTournamentController::setAttempt(int attempt) {
    if (!id().empty()) D::i<IPersistentPrefs>()->setInt(prefix() + attemptKey, attempt);
}

std::string AttemptTournamentController::getPreLoseInfoPopup() const {
    bool isAtStake = is(States::Main) && attempt() < int(attemptScores.size());
    return isAtStake ? TournamentControllerWithSubTargets::getPreLoseInfoPopup() : "";
}

void AttemptTournamentController::openIntroduction(Action<> done) {
    if (signUpForTournamentIsPossible())
        return windows()->openTournamentPopup(windows()->introductionPopup, {}, std::move(done));
    stopTournament();
    done();
}

}
