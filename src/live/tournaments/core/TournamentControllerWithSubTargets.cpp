#include "live/tournaments/core/TournamentControllerWithSubTargets.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "goods/products/ImmortalInAppProductController.h"

namespace game {

DESCRIBE(TournamentControllerWithSubTargets) { d.base<RuxaBaseTournamentController>(); }

void TournamentControllerWithSubTargets::init() {
    subTargets_ = newSubTargets();
    RuxaBaseTournamentController::init();
}

bool TournamentControllerWithSubTargets::startTournament() {
    if (!RuxaBaseTournamentController::startTournament()) return false;
    if (stage() == 0 && (is(States::Standby) || is(States::Introduction)))
        setCurrentState(States::Introduction);
    tournamentInited.raise();
    return true;
}

// Whoever has reached the first target gets into a group with the next visit of the island.
void TournamentControllerWithSubTargets::onSceneLoaded() {
    RuxaBaseTournamentController::onSceneLoaded();
    if (SceneLoaderManager::activeSceneType() == SceneType::Lobby) joinIfReady();
}

void TournamentControllerWithSubTargets::updateSubTargets(const JSONNode& data) {
    auto targets = data["settings"][myLeague()]["team-award"];
    if (targets.isArray()) subTargets().updateTeamTargets(targets);
}

int TournamentControllerWithSubTargets::targetScores() const {
    return settings().getTargetScores(int(currentState()));
}

// A chest that is full opens the board, too.
void TournamentControllerWithSubTargets::checkLeaderboardProgress() {
    RuxaBaseTournamentController::checkLeaderboardProgress();
    showLeaderboard |= is(States::Main) && rewardIsWaiting();
}

std::shared_ptr<ProductModel> TournamentControllerWithSubTargets::getRewardProduct() const {
    if (is(States::Rewarding)) return settings().getTotalAwardProduct(myPlace());
    return is(States::Qualifying) ? settings().getQualifyAwardProduct() : subTargets().getAwardProduct();
}

std::string TournamentControllerWithSubTargets::rewardClaim() const {
    return is(States::Main) ? "tournament." + id() + ".chest." + std::to_string(currentTeamTarget() + 1)
                            : RuxaBaseTournamentController::rewardClaim();
}

bool TournamentControllerWithSubTargets::getCurrentTargetReward() {
    if (!rewardIsWaiting()) return false;
    std::string claim = "tournament." + id() + ".chest." + std::to_string(currentTeamTarget() + 1);
    if (!Claims::isPaid(claim) && !D::i<ImmortalInAppProductController>()->tryPurchaseProduct(
                                      subTargets().getAwardProduct(), {.id = claim, .mark = claim}))
        return false;
    setMyScoresInMain(currentTeamTarget(), subTargets().contribution());
    subTargets().goToNextTeamTarget();
    return true;
}

// Whoever closes the board in a hurry gets what lies in the full chests together with the prize.
void TournamentControllerWithSubTargets::nextState() {
    while (is(States::Rewarding) && getCurrentTargetReward()) {
    }
    RuxaBaseTournamentController::nextState();
}

void TournamentControllerWithSubTargets::debugChangeState(States state) {
    RuxaBaseTournamentController::debugChangeState(state);
    if (int(state) <= int(States::Main)) subTargets().setCurrentTeamTarget(0);
}

}
