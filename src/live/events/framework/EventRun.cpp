#include "live/events/framework/EventRun.h"

#include "core/json/JSON.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

std::string EventRun::pref() const { return event_.name() + progressKey; }

const SharedRun& EventRun::state() const {
    std::string text = D::i<IPersistentPrefs>()->getString(pref(), "");
    if (text_ == text) return state_;
    auto progress = JSON::objectOf(text);
    auto run = SharedRun::of(progress);
    state_ = run ? *run : ofOlderGame(progress);
    text_ = text;
    return state_;
}

// It kept the end of what goes on in a list, and all values in prefs. A feast's gifts went by the day that stood as its run.
SharedRun EventRun::ofOlderGame(const JSONNode& progress) const {
    auto prefs = D::i<IPersistentPrefs>();
    std::string name = event_.name();
    auto end = parseDateTime(JSON::objectOf(prefs->getString(endDatesPref, ""))[name].value());
    if (!end) end = parseDateTime(prefs->getString(name + lastRunEndKey, ""));
    if (!end) return {.isOver = true};
    auto begin = *end - std::chrono::seconds(prefs->getInt(name + durationKey, 0));
    return {.from = parseDateTime(progress["run"].value()).value_or(begin),
            .until = *end,
            .isOver = prefs->getInt(name + levelsProgressKey, -1) < 0};
}

bool EventRun::owns(const std::string& pref) const { return !state().isOver && state_.prefs.contains(pref); }

std::string EventRun::value(const std::string& pref) const {
    return owns(pref) ? state_.prefs.at(pref) : D::i<IPersistentPrefs>()->getString(pref, "");
}

void EventRun::setValue(const std::string& pref, const std::string& value) {
    if (owns(pref)) state_.prefs[pref] = value;
    D::i<IPersistentPrefs>()->setString(pref, value);
}

// The one before it is over and paid.
void EventRun::begin(DateTime from, bool isOfCalendar) {
    SharedRun run{.from = from, .before = state().from, .isOfCalendar = isOfCalendar};
    run.takeIn(state_, *text_);
    state_ = run;
}

void EventRun::takeValues(const std::vector<std::string>& prefs, const SharedRun::Amounts& amounts) {
    for (auto& pref : prefs) state_.prefs[pref] = D::i<IPersistentPrefs>()->getString(pref, "");
    state_.beginWith(amounts);
}

}
