/*
 * Shows the chest of the current target, its contents and the points still missing, as they are
 * when the window opens. The controller must be a TournamentControllerWithSubTargets, as the
 * result of the cast is used at once.
 */
#include "live/tournaments/windows/TournamentTargetInfo.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(TournamentTargetInfo) {
    d.base<TournamentPopup>();
    d.field("chests", &TournamentTargetInfo::chests);
    d.field("rewards", &TournamentTargetInfo::rewards);
    d.field("missing", &TournamentTargetInfo::missing);
}

void TournamentTargetInfo::show() {
    auto& targets = controller().as<TournamentControllerWithSubTargets>()->subTargets();
    // A target outside the list leaves all chests hidden.
    for (int i = 0; i < int(chests.size()); ++i)
        chests[size_t(i)]->setActive(i == targets.currentTeamTarget());
    rewards->buildProductRewardView(targets.getAwardProduct());
    // Not below zero, even when the target is passed. The number goes along with the key as well
    // as into the finished text.
    int rest = std::max(0, targets.restOfCurrentSubTarget());
    missing->text = NumberText::within(
        Text::format(Localization::get("missing_" + controller()->nameOfTournament, rest), rest));
}

}
