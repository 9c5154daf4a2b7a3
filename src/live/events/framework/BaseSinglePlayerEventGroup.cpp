/*
 * Decides whether an event may start by going through its group's list, where an earlier place
 * means a higher rank. A running member blocks all the others, whatever its rank.
 */
#include "live/events/framework/BaseSinglePlayerEventGroup.h"

#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

bool BaseSinglePlayerEventGroup::checkPriorityInGroup(
    const Ref<BaseSinglePlayerEvent>& event,
    const SinglePlayerEventsCalendar::Windows& activeEventsInCalendar) const {
    auto isRunning = [&](auto& other) { return other != event && other->isActive(); };
    if (std::ranges::any_of(events, isRunning)) return false;
    // With A, B, C and a question about B, only A can refuse, and C is never looked at. A refuses
    // if its window is open, unused and it is ready.
    for (auto& other : events) {
        if (other == event) return true;
        auto window = std::ranges::find(activeEventsInCalendar, other->name(),
                                        &SinglePlayerEventsCalendar::Windows::value_type::first);
        if (window != activeEventsInCalendar.end() && !other->hasRunIn(window->second) &&
            other->isReadyToActivate())
            return false;
    }
    // An event that isn't in the list is refused.
    return false;
}

}
