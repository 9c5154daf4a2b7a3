/*
 * Touches the icons of running events, one touch in each call of act(), and judges a touch only in
 * the next call, by whether life.news() has changed since. What was touched is kept in fields that
 * last for one visit, while end() counts in the diary, which outlives it. end() and checkTimes()
 * touch nothing: they compare the manager's events with the clock and the calendar.
 */
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "tools/runs/Leftovers.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// Looks at each event that goes on: a tap on its icon opens something at once, what could be played runs, and nothing lasts
// longer than it should.
class EventsHabit : public Habit {
public:
    // An empty newsBefore_ equals no count, so a call that follows no touch clears misses_. After
    // a touch, an unchanged count means that nothing opened: the first miss takes the event out of
    // seen_, so that the loop below can touch it again, and the second is reported.
    bool act() override {
        // Another touch at the same moment may take the first one away.
        if (newsBefore_ == life.news() && ++misses_ < 2)
            seen_.erase(last_);
        else if (newsBefore_ == life.news())
            life.complain("nothing opens when the icon of " + last_ + " is touched: " + whatIsSeen());
        else
            misses_ = 0;
        newsBefore_.reset();
        auto icons = S::di<LobbyIconContainerManager>();
        if (!icons) return false;
        auto events = D::i<SinglePlayerEventManager>()->events();
        std::ranges::stable_partition(events, isMap); // before the levels of this visit are played elsewhere
        for (auto& event : events) {
            if (!event->isReallyActivated() || seen_.contains(event->name())) continue;
            auto icon = icons->getIcon(event->name());
            auto button = icon ? icon->node()->inChildren<Button>() : nullptr;
            if (!button || !button->isUsable()) continue; // others take the places
            // An icon in a scroll view takes two calls: the first scrolls and leaves the event out
            // of seen_, the second finds its name in shown_ and goes on to the touch.
            if (auto column = button->node()->inParents<ScrollView>(); column && shown_ != event->name()) {
                shown_ = event->name(); // it has to be there before it can be touched
                column->show(button->node());
                return true;
            }
            seen_.insert(last_ = event->name());
            // Read before the touch, or a window that opens at once would already be in the count
            // and look like a miss.
            newsBefore_ = life.news();
            Input::simulate().tap(button->node());
            return true;
        }
        return false;
    }

    void end() override {
        auto manager = D::i<SinglePlayerEventManager>();
        auto now = DateTimeProvider::now();
        for (auto& event : manager->events()) {
            // Counts visits in a row that find the event over but still active: 1, 2 and 3 pass,
            // the fourth complains, and a visit that finds it otherwise writes 0 again.
            constexpr int mostVisits = 3; // the summary may have to wait for a visit without a talk
            bool isOver = event->isActive() && event->endDateTime() < now;
            int visits = isOver ? life.diary[event->name()].asInt() + 1 : 0;
            life.diary[event->name()] = visits;
            if (visits > mostVisits) life.complain(event->name() + " doesn't end");
        }
        for (auto& [name, window] : manager->calendar().getActiveEvents(now)) {
            auto event = manager->getEventByName(name);
            if (event && !event->hasRunIn(window) && event->isReadyToActivate() &&
                std::ranges::none_of(event->eventGroup->events, [](auto& one) { return one->isActive(); }))
                life.complain(name + " could be played, but doesn't run");
        }
    }

    // No run can have more time left than its whole length: one of 3600 seconds may end up to 3602
    // seconds from now.
    void checkTimes() override {
        constexpr auto tolerance = std::chrono::seconds(2);
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            if (event->isActive() &&
                event->endDateTime() > DateTimeProvider::now() + lengthOf(event->name()) + tolerance)
                life.complain(event->name() + " runs until " + toText(event->endDateTime()));
    }

    static void describe(Describe<EventsHabit>&);

private:
    // The infos of the calendar come first, and their durations are in seconds; other events get
    // the length of their nearest window. With neither the length is zero, and checkTimes() then
    // accepts only an end at most 2 seconds ahead.
    static std::chrono::milliseconds lengthOf(const std::string& event) {
        auto& calendar = D::i<SinglePlayerEventManager>()->calendar();
        for (auto* infos : {&calendar.chainInfos(), &calendar.levelEventsInfos()})
            for (auto& info : *infos)
                if (info.name == event) return std::chrono::seconds(info.duration);
        auto window = calendar.getNearestWindowForEvent(event, DateTimeProvider::now());
        return window ? window->end - window->start : std::chrono::milliseconds();
    }
    static bool isMap(const Ref<BaseSinglePlayerEvent>& event) {
        return bool(event.as<LevelsChainSingleEvent>());
    }

    std::set<std::string> seen_; // in this visit
    std::string last_, shown_;
    int misses_ = 0;
    std::optional<int> newsBefore_; // the touch
};

DESCRIBE(EventsHabit) { d.base<Habit>().creates<Habit>(); }

}

}
