#include "live/tournaments/core/TournamentSubTargetsController.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"
#include "ui/view/NumberText.h"

namespace game {

void TournamentSubTargetsController::updateTeamTargets(const JSONNode& data) {
    teamTargets_ = AwardSettings::readAll(data);
    isInited_ = true;
    for (auto& target : teamTargets_) {
        if (target.awardProduct) continue;
        isInited_ = false;
        Log::error(Text::format("Couldn't find product {0} for tournament subtarget (step {1})!",
                                target.awardString, target.step));
    }
}

int TournamentSubTargetsController::currentTeamTarget() const { return controller.currentTeamTarget(); }
void TournamentSubTargetsController::setCurrentTeamTarget(int number) {
    controller.setCurrentTeamTarget(number);
    controller.somethingChanged.raise();
}

int TournamentSubTargetsController::getSubTargetScores(int index) const {
    auto found = std::ranges::find(teamTargets_, index + 1, &AwardSettings::step);
    return found == teamTargets_.end() ? 0 : found->scores;
}

int TournamentSubTargetsController::collected() const { return controller.commandScores(); }
int TournamentSubTargetsController::contribution() const {
    return controller.teamStat().myScoresInTeamTarget(currentSubTarget());
}

// One that is filled in the last hours is paid before the prize.
bool TournamentSubTargetsController::checkSubTargetsReward() const {
    using States = BaseTournamentController::States;
    bool isDue = controller.is(States::Main) || controller.is(States::Rewarding);
    return isDue && !teamTargetsCompleted() && getAwardProduct() && collected() >= currentSubTarget();
}

std::shared_ptr<ProductModel> TournamentSubTargetsController::getAwardProduct(int index) const {
    auto found = std::ranges::find(teamTargets_, index + 1, &AwardSettings::step);
    return found == teamTargets_.end() ? nullptr : found->awardProduct;
}

float TournamentSubTargetsController::getTeamTargetsProgress() const {
    int last = getSubTargetScores(int(teamTargets_.size()) - 1);
    return last ? float(std::min(collected(), last)) / float(last) : 0;
}

float TournamentSubTargetsController::getPrevStepProgress() const {
    int last = getSubTargetScores(int(teamTargets_.size()) - 1);
    if (!controller.is(BaseTournamentController::States::Main) || !currentTeamTarget() || !last) return 0;
    return teamTargetsCompleted() ? 1 : float(getSubTargetScores(currentTeamTarget() - 1)) / float(last);
}

std::string TournamentSubTargetsController::teamTargetsProgressText(int index) const {
    int target = getSubTargetScores(index);
    if (!controller.is(BaseTournamentController::States::Main) || !target) return "";
    return NumberText::within(Text::format("{0} / {1}", collected(), target));
}

}
