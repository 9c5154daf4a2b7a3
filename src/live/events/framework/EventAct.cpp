/*
 * A debug command that starts, changes or ends a live event from typed words. begin() tries the
 * forms in a fixed order: "over" and "off", then "at" with a number, then a start with an optional
 * number or duration. A start ends with the event's opening window being put into the lobby's
 * queue, if the lobby is there. What can't be done is reported by throwing Error.
 */
#include "core/acts/Act.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Text.h"
#include "level/board/AbstractInGameCycleController.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/scenarios/AsyncScenarioItem.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

// "event collect": it runs from now on, whatever the date and the player's level; "event streak 2" with so much done.
// "event collect 1 hour": until then. "event collect at 6": so much is done of the run that goes on. "event collect over" lets
// its time run out, "event collect off" takes it away.
class EventAct : public Act {
public:
    EventAct()
        : Act("event",
              "lets a live event run now, with 2 so far done, or for \"1 hour\"; \"at 6\", \"over\" and "
              "\"off\" "
              "change one that runs",
              "--event") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            // The names are asked for when they are needed, and without a manager the list is
            // empty.
            if (auto manager = D::i<SinglePlayerEventManager>())
                for (auto& event : manager->events()) names.push_back(event->name());
            return names;
        });
        takes("off", rest_);
    }

    std::string obstacle() const override {
        // Either scene will do: the lobby, known by its idle queue, or a level, known by its cycle
        // controller.
        bool isIn = S::di<LobbyIdleScenario>() || S::di<AbstractInGameCycleController>();
        return D::i<SinglePlayerEventManager>() && isIn ? "" : "the events aren't there yet";
    }
    void begin() override {
        auto manager = D::i<SinglePlayerEventManager>();
        auto event = manager->getEventByName(name_);
        auto is = [&](const char* word) { return rest_ == std::vector<std::string>{word}; };
        // Raises the timer's own time-out event, so its listeners act as if the time had run out.
        if (is("over")) return event->timer()->timeOutEvent().raise(event->timer().get());
        if (is("off")) {
            manager->debugDeactivateEvent(event);
            return;
        }
        // The last word is tried as a number: "2" gives 2, "at 6" gives 6, and "1 hour" gives
        // none, as its last word is "hour".
        auto last = rest_.empty() ? std::nullopt : Text::parse<int>(rest_.back());
        bool isNumber = last.has_value();
        int done = last.value_or(0);
        if (isNumber && rest_.size() == 2 && rest_[0] == "at") return event->debugSetProgress(done);
        auto time = duration();
        // Whatever is neither a duration nor a single number stops here, before anything is
        // changed. "0 hours" and "2 weeks" end up here too.
        if (!time && !rest_.empty() && !(isNumber && rest_.size() == 1))
            throw Error(text() + ": it takes a number, a time such as 1 hour, \"at 6\", \"over\" or \"off\"");
        // A duration can't change a run whose timer is still going. If the event is active but its
        // timer has stopped, the old run is taken away first to make room for the new one.
        if (time && event->isActive()) {
            if (event->timer()->isActive()) throw Error("Ивент " + name_ + " уже запущен!");
            manager->debugDeactivateEvent(event);
        }
        // Without a duration the run lasts three days.
        auto end = DateTimeProvider::now() + time.value_or(std::chrono::days(3));
        if (!manager->debugActivateEvent(event, end)) refuse(*event);
        // Comes after the activation, so the number applies to the run that has just begun:
        // "streak 2" starts it and then sets 2.
        if (isNumber) event->debugSetProgress(done);
        showNext(event);
    }
    static void describe(Describe<EventAct>&);

private:
    // The window that tells of its start comes before all else that the lobby does by itself.
    static void showNext(const Ref<BaseSinglePlayerEvent>& event) {
        auto queue = S::di<LobbyIdleScenario>();
        // In a level there is no lobby queue, and some events have no start window; the event runs
        // all the same.
        if (!queue || event->startEventPopupName.empty()) return;
        // Passed along with the window, to tell whether the event is still activated, as it may
        // have been taken away meanwhile.
        auto isThere = [event] { return event && event->isReallyActivated(); };
        auto open = [event](Action<> done) { event->openEventPopup(event->startEventPopupName, done); };
        queue->addHighPriorityScenario(
            std::make_shared<AsyncScenarioItem>(LobbyTurn::Bought, isThere, std::move(open)));
    }
    std::optional<std::chrono::minutes> duration() const {
        static const std::map<std::string, int> minutes{
            {"min", 1}, {"hour", 60}, {"hours", 60}, {"day", 24 * 60}, {"days", 24 * 60}};
        // Needs exactly two words, a count of at least 1 and a known unit: "2 days" gives 2 * 1440
        // = 2880 minutes.
        auto count = rest_.size() == 2 ? Text::parse<int>(rest_[0]) : std::nullopt;
        if (!count || *count < 1 || !minutes.contains(rest_[1])) return {};
        // Widened before the product, since a large count of days would overflow an int.
        return std::chrono::minutes(int64_t(*count) * minutes.at(rest_[1]));
    }
    [[noreturn]] void refuse(const BaseSinglePlayerEvent& event) const {
        // Shown from the last reason to the first, each with its number: three reasons appear as
        // 3, 2, 1. The index counts down to 1 because a size_t can't go below zero.
        auto reasons = event.whyIsNotReadyLog();
        for (size_t i = reasons.size(); i > 0; --i)
            Toast::logWithConsole(Text::format("{0} - {1}", i, reasons[i - 1]), Toast::LogLevel::Warning, 4);
        throw Error("Не выполнены условия для запуска " + name_);
    }

    std::string name_;
    std::vector<std::string> rest_;
};

DESCRIBE(EventAct) { d.base<Act>().creates<Act>(); }

}
