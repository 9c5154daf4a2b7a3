// Owns all events that go on beside the levels: it begins them, lets them go on after a restart, and ends them.
// It lives as long as the program; D::i finds it once it is ready.
//
// An event is a blueprint in content/resources/live/. Nobody lists it: each becomes a node below this one.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Steplet.h"
#include "level/session/ILevelTime.h"
#include "live/events/framework/SinglePlayerManagerExtension.h"
#include "lobby/ports/IEventLevels.h"

namespace game {

class SinglePlayerEventManager : public Scriptlet, public virtual IEventLevels, public virtual ILevelTime {
public:
    using EventRef = Ref<BaseSinglePlayerEvent>;

    const std::vector<EventRef>& events() const { return events_; }
    EventRef getEventByName(const std::string& name) const; // absent when there is none
    void addEvent(const EventRef& event);
    void removeEvent(const EventRef& event) { std::erase(events_, event); }
    const std::vector<std::unique_ptr<BaseSinglePlayerEventGroup>>& groups() const { return groups_; }
    const SinglePlayerEventsCalendar& calendar() const { return *calendar_; }

    // Only if it is ready. `begin` is that of its window in the calendar.
    void tryActivateEvent(const EventRef& event, DateTime end, std::optional<DateTime> begin = {});
    void tryDeactivateEvent(EventRef event);

    bool canBePlayed() const override { return bool(eventWithLevels()); }
    void goThere() override;

    // Whatever the calendar says, and whatever the player's level is.
    bool debugActivateEvent(const EventRef& event, DateTime end);
    bool debugDeactivateEvent(const EventRef& event);

    void onStart() override { startSteplet(start()); }
    static void describe(Describe<SinglePlayerEventManager>&);

protected:
    bool hasRunOut(const LvlModel& level) const override;

private:
    Steplet start();
    void makeEvents();
    void makeGroups();
    void onSceneLoaded();
    void onPaused(bool isPaused);
    void beginWhatIsDue();
    void followClock();
    void activationPass();
    void followCalendar();
    void followOtherDevices(const UDModifications& changes);
    void saveEndDates() const;
    void planReminders() const;
    EventRef eventWithLevels() const; // that can be played now
    void tellWhyNot(const BaseSinglePlayerEvent& event);

    std::vector<EventRef> events_;
    std::vector<std::unique_ptr<BaseSinglePlayerEventGroup>> groups_;
    std::vector<std::shared_ptr<SinglePlayerManagerExtension>> extensions_;
    std::unique_ptr<SinglePlayerEventsCalendar> calendar_;
    SinglePlayerEventsCalendar::Windows seen_; // at the last look for what is due
    std::set<std::string> told_;               // by name: why they aren't ready
};

class RuxaSinglePlayerEventManager : public SinglePlayerEventManager {
public:
    std::vector<EventRef> activeEvents() const;
    std::vector<EventRef> activeNotFinishedEvents() const;

    static void describe(Describe<RuxaSinglePlayerEventManager>&);
};

}
