/*
 * Shows the stored progress of the current thing plus those bursts of this level that count for
 * it. onFrame() sums both anew and touches the view only when the sum differs from shown_.
 */
#include "live/events/cascade/CascadeLevelSign.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(CascadeLevelSign) {
    d.base<EventLevelSign>();
    d.field("thing", &CascadeLevelSign::thing);
}

void CascadeLevelSign::inject(Ref<BaseSinglePlayerEvent> event) {
    EventLevelSign::inject(event);
    list_ = event.as<CascadeSinglePlayerEvent>();
    if (!list_->targets()) node()->setActive(false); // all is done
}

void CascadeLevelSign::onFrame() {
    EventLevelSign::onFrame();
    auto* target = list_ ? list_->targets() : nullptr;
    if (!target || list_->isFinished()) return;
    int progress = list_->stageProgress();
    for (auto& [view, amount] : list_->levelBursts)
        if (target->counts(view)) progress += amount;
    if (progress == shown_) return;
    // shown_ starts at -1, so the first number appears without a bounce.
    if (shown_ >= 0) Tween::scale(thing->progressText->node(), 1, 0.25).from(1.35f).ease(Ease::OutQuad);
    shown_ = progress;
    thing->show(*target, progress);
}

}
