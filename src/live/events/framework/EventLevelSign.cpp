#include "live/events/framework/EventLevelSign.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(EventLevelSign) {
    d.base<Scriptlet>();
    d.field("timerView", &EventLevelSign::timerView);
    d.field("isTimeAlwaysShown", &EventLevelSign::isTimeAlwaysShown);
}

void EventLevelSign::inject(Ref<BaseSinglePlayerEvent> event) {
    event_ = event;
    timerView->init(event->timer());
}

void EventLevelSign::onFrame() {
    if (!event_ || isGone_) return;
    constexpr double lastMinutes = 600;
    timerView->node()->setActive(isTimeAlwaysShown || event_->timer()->timeToStop() < lastMinutes);
    if (!event_->isFinished()) return;
    isGone_ = true;
    Tween::moveLocalX(node(), node()->localPosition().x - 320, 0.5).ease(Ease::InQuad);
}

}
