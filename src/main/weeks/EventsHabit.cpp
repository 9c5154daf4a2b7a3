/*
 * Goes through the running events by way of their icons in the lobby. Each act() first judges the
 * tap of an earlier call by the number of windows, then taps the icon of one more event; false
 * means that it found nothing to tap. At the end it looks for events that are still active after
 * their time.
 */
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/Button.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "main/weeks/Habit.h"

namespace game {

namespace {

// Looks at each event that goes on: a tap on its icon opens something at once, and none lasts longer than it should.
class EventsHabit : public Habit {
public:
    bool act() override {
        // Before the first tap the optional is empty and equals no number, so nothing is judged.
        if (windowsBefore_ == life.windows())
            life.complain("nothing opens when the icon of " + last_ + " is touched");
        windowsBefore_.reset();
        auto icons = S::di<LobbyIconContainerManager>();
        if (!icons) return false;
        for (auto& event : D::i<SinglePlayerEventManager>()->events()) {
            if (!event->isReallyActivated() || seen_.contains(event->name())) continue;
            auto icon = icons->getIcon(event->name());
            auto button = icon ? icon->node()->inChildren<Button>() : nullptr;
            if (!button || !button->isUsable()) continue; // others take the places
            // Noted only now, so an event whose button can't be used yet gets another chance in a
            // later call.
            seen_.insert(last_ = event->name());
            // Counted before the tap, or a window that opens at once would be missed.
            windowsBefore_ = life.windows();
            Input::simulate().tap(button->node());
            return true;
        }
        return false;
    }

    void end() override {
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            if (event->isActive() && event->endDateTime() < DateTimeProvider::now())
                life.complain(event->name() + " doesn't end");
    }

    static void describe(Describe<EventsHabit>&);

private:
    std::set<std::string> seen_; // in this visit
    std::string last_;
    std::optional<int> windowsBefore_; // the touch
};

DESCRIBE(EventsHabit) { d.base<Habit>().creates<Habit>(); }

}

}
