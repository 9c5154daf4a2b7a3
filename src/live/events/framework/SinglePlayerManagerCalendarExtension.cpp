#include "live/events/framework/SinglePlayerManagerCalendarExtension.h"

#include "core/steplets/DateTimeProvider.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

DESCRIBE(SinglePlayerManagerCalendarExtension) {
    d.implements<SinglePlayerManagerExtension>().creates<SinglePlayerManagerExtension>();
}

void SinglePlayerManagerCalendarExtension::tryActivateEvents() {
    auto active = calendar_->getActiveEvents(DateTimeProvider::now());
    for (auto& [name, window] : active) {
        auto event = manager_->getEventByName(name);
        if (event && !event->hasRunIn(window) && event->eventGroup->checkPriorityInGroup(event, active))
            manager_->tryActivateEvent(event, window.end, window.start);
    }
}

}
