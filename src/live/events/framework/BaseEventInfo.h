// A row of the calendar: when its event runs. One kind comes back with each cycle of weeks, the other each year.
#pragma once

#include "core/json/JSONNode.h"
#include "live/events/framework/EventWindow.h"

namespace game {

struct CalendarCycle {
    DateTime zeroDay; // on which the first one begins
    int weeksInterval = 12;

    DateTime getZeroDayForDate(DateTime date) const; // of the cycle that this date belongs to
    int getCalendarDayForDate(DateTime date) const;  // 0 is its first day
};

class BaseEventInfo {
public:
    explicit BaseEventInfo(std::string name) : name(std::move(name)) {}
    virtual ~BaseEventInfo() = default;

    const std::string name; // the event's

    // The one that runs, or else the next one.
    virtual EventWindow windowFor(DateTime now) const = 0;
    virtual bool isFeast() const { return false; } // of the year
    bool itsShowTime(DateTime now) const { return windowFor(now).contains(now); }
};

// "start": "3 10:00:00" is the fourth day of the cycle, at ten. An end before the start belongs to the next cycle.
class EventInfo : public BaseEventInfo {
public:
    using Time = std::chrono::milliseconds; // since the cycle began

    EventInfo(std::string name, const CalendarCycle& cycle, Time start, Time end);
    EventWindow windowFor(DateTime now) const override;

private:
    const CalendarCycle cycle_;
    const Time start_;
    Time length_;
};

// "fixed": from midnight of one date to midnight of another, "20.12" to "10.1", each year.
class FixedEventInfo : public BaseEventInfo {
public:
    FixedEventInfo(std::string name, std::chrono::month_day start, std::chrono::month_day end)
        : BaseEventInfo(std::move(name)), start_(start), end_(end) {}
    EventWindow windowFor(DateTime now) const override;
    bool isFeast() const override { return true; }

private:
    const std::chrono::month_day start_, end_;
};

class EventInfoFactory {
public:
    // Throws BadValue for a row that can't be read.
    static std::unique_ptr<BaseEventInfo> create(const JSONNode& row, const CalendarCycle& cycle);
};

}
