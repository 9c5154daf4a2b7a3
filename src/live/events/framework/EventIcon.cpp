#include "live/events/framework/EventIcon.h"

namespace game {

DESCRIBE(EventIcon) {
    d.base<BaseIsoFieldObject>();
    d.field("sprite", &EventIcon::sprite);
}

void EventIcon::onFrame() {
    bool isShown = eventController_ && eventController_->isReallyActivated() &&
                   !eventController_->isFinished() &&
                   eventController_->levelsProgress() < eventController_->maxProgress();
    if (sprite->isActive() != isShown) sprite->setActive(isShown);
}

}
