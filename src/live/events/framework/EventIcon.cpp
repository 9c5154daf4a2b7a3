/*
 * Shows an event's sprite on the island's field while the event runs and its progress is below the
 * maximum. The state is polled each frame, and the field's tiles are taken or freed when it
 * changes.
 */
#include "live/events/framework/EventIcon.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(EventIcon) {
    d.base<BaseIsoFieldObject>();
    d.field("sprite", &EventIcon::sprite);
}

void EventIcon::onFrame() {
    bool isShown = eventController_ && eventController_->isReallyActivated() &&
                   !eventController_->isFinished() &&
                   eventController_->levelsProgress() < eventController_->maxProgress();
    // Most work ends here: the sprite's own state serves as the memory of the last frame, so
    // place() and free() aren't repeated.
    if (sprite->isActive() == isShown) return;
    sprite->setActive(isShown);
    auto field = S::di<IsoFieldController>();
    if (!field || !isoObject()) return;
    if (isShown) // people walk round it
        field->tiles().place(*isoObject());
    else
        field->tiles().free(*isoObject());
}

}
