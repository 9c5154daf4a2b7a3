/*
 * Looks at the injected tournament each frame, shows the sign only while the tournament is in
 * progress and the level counts, and rewrites it when winBrings() differs from shown_.
 */
#include "live/tournaments/level/TournamentLevelSign.h"

#include "engine/motion/Tween.h"
#include "live/tournaments/kinds/AttemptTournamentInGameController.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(TournamentLevelSign) {
    d.base<Scriptlet>();
    d.field("look", &TournamentLevelSign::look);
    d.field("amount", &TournamentLevelSign::amount);
    d.field("cups", &TournamentLevelSign::cups);
}

void TournamentLevelSign::onFrame() {
    auto level = controller_ ? controller_->inGameController() : nullptr;
    bool isSeen = level && controller_->isTournamentInProgress() && level->isTargetLevel();
    if (look->isActive() != isSeen) look->setActive(isSeen);
    if (!isSeen || level->winBrings() == shown_) return;
    // shown_ starts at -1, so the first amount appears without a bounce; later changes shrink from
    // 1.35 to 1.
    if (shown_ >= 0) Tween::scale(amount->node(), 1, 0.25).from(1.35f).ease(Ease::OutQuad);
    shown_ = level->winBrings();
    amount->text = NumberText::of(shown_);
    // The failed tries are the cup's index: 0 is Gold, 3 Participation.
    if (auto tries = std::dynamic_pointer_cast<AttemptTournamentInGameController>(level))
        cups->show(CupsView::Cups(tries->failedTries()));
}

}
