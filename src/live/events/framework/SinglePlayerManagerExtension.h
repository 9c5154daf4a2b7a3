// A reason for events to begin: the calendar, a level that was reached. The manager finds each by its description,
// and asks it in the lobby.
#pragma once

#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

class SinglePlayerEventManager;

class SinglePlayerManagerExtension {
public:
    virtual ~SinglePlayerManagerExtension() = default;

    virtual void init(SinglePlayerEventManager& manager, const SinglePlayerEventsCalendar& calendar) {
        manager_ = &manager;
        calendar_ = &calendar;
    }
    virtual void tryActivateEvents() = 0;                                      // begins what should run now
    virtual void followOtherDevices(const std::set<std::string>& /*prefs*/) {} // they have changed these

protected:
    SinglePlayerEventManager* manager_ = nullptr;
    const SinglePlayerEventsCalendar* calendar_ = nullptr;
};

}
