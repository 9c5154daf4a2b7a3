#include "live/events/collect/CollectEventLevelSign.h"

namespace game {

DESCRIBE(CollectEventLevelSign) {
    d.base<Scriptlet>();
    d.field("amounts", &CollectEventLevelSign::amounts);
    d.field("timerView", &CollectEventLevelSign::timerView);
}

void CollectEventLevelSign::inject(Ref<BaseSinglePlayerEvent> event) {
    event_ = event.as<CollectSinglePlayerEvent>();
    timerView->init(event->timer());
}

void CollectEventLevelSign::onFrame() {
    if (!event_ || isGone_) return;
    if (event_->isFinished()) return slideOut();
    constexpr double lastMinutes = 600;
    timerView->node()->setActive(event_->timer()->timeToStop() < lastMinutes);
    for (auto& label : amounts) {
        auto text = Text::toText(event_->temporaryCollectedData[label->node()->name]);
        if (label->text == text) continue;
        label->text = text;
        Tween::scale(label->node(), 1, 0.25).from(1.35f).ease(Ease::OutQuad);
    }
}

void CollectEventLevelSign::slideOut() {
    isGone_ = true;
    Tween::moveLocalX(node(), node()->localPosition().x - 320, 0.5).ease(Ease::InQuad);
}

}
