// Events of which one runs at a time, the most important first. They share the values that are stored under its name.
#pragma once

#include "live/events/framework/SinglePlayerEventsCalendar.h"

namespace game {

class BaseSinglePlayerEvent;

struct BaseSinglePlayerEventGroup {
    std::string groupPrefPrefix;
    std::vector<Ref<BaseSinglePlayerEvent>> events;

    // None of the others runs, and none before it would begin now.
    bool checkPriorityInGroup(const Ref<BaseSinglePlayerEvent>& event,
                              const SinglePlayerEventsCalendar::Windows& activeEventsInCalendar) const;
};

}
