// Which events run when: the game's parameter "singlePlayerEventsCalendar", a plan of some weeks that comes again and again.
//
//   {"zeroDay": "2024-01-01 00:00:00", "weeksInterval": 4,
//    "events": [{"name": "streak", "start": "0 10:00:00", "end": "3 10:00:00"},
//               {"fixed": "christmas", "start": "20.12", "end": "10.1"}],
//    "chain": [{"name": "buoys", "duration": 432000, "cooldown": 172800, "level": 55}],
//    "levelEvents": [{"name": "piggyBank", "duration": 259200, "cooldown": 28800, "level": 14}]}
//
// A row that can't be read is left out, and the log says so once.
#pragma once

#include "engine/base/Event.h"
#include "live/events/framework/BaseEventInfo.h"

namespace game {

// An event that goes by the player's level, and not by dates. Those of a chain follow each other, and the first again after
// the last.
struct ChainInfo {
    std::string name;
    int cooldown = -1, duration = -1; // seconds
    int level = -1;                   // of the player

    static ChainInfo create(const JSONNode& row); // throws BadValue
};

class SinglePlayerEventsCalendar {
public:
    static constexpr const char* calendarKey = "singlePlayerEventsCalendar";
    using Windows = std::vector<std::pair<std::string, EventWindow>>;

    SinglePlayerEventsCalendar(); // reads it, now and whenever the parameters change
    ~SinglePlayerEventsCalendar();

    // In the order of their rows. Of an event with several rows the first that runs counts.
    Windows getActiveEvents(DateTime now) const;
    // The one whose days these are, whoever may take part; empty: none.
    std::string getFeast(DateTime now) const;
    // In which a run has begun that began then, also if the window was another one at that time. None: it's gone.
    std::optional<EventWindow> getWindowOfRun(const std::string& name, DateTime begun) const;
    std::optional<EventWindow> getNearestWindowForEvent(const std::string& name, DateTime now) const; // ahead
    std::optional<DateTime> getNearestStartDateTimeForEvent(const std::string& name, DateTime now) const;
    const std::vector<ChainInfo>& chainInfos() const { return chainInfos_; }
    const std::vector<ChainInfo>& levelEventsInfos() const { return levelEventsInfos_; }

    Event<> onUpdate;

private:
    void updateCalendar();

    std::vector<std::unique_ptr<BaseEventInfo>> eventInfos_;
    std::vector<ChainInfo> chainInfos_, levelEventsInfos_;
};

}
