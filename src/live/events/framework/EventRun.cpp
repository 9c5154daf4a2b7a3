#include "live/events/framework/EventRun.h"

#include "core/json/JSON.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

std::string EventRun::pref() const { return event_.name() + progressKey; }

const SharedRuns& EventRun::runs() const {
    std::string text = D::i<IPersistentPrefs>()->getString(pref(), "");
    if (text_ == text) return runs_;
    if (auto runs = SharedRuns::of(text)) {
        runs_ = *runs;
    } else {
        runs_ = {};
        runs_.add(ofOlderGame(JSON::objectOf(text)));
    }
    text_ = text;
    return runs_;
}

void EventRun::shorten() const {
    auto prefs = D::i<IPersistentPrefs>();
    std::string text = prefs->getString(pref(), "");
    auto runs = SharedRuns::of(text);
    if (runs && runs->toText() != text) prefs->setString(pref(), runs->toText());
}

// It kept the end of what goes on in a list, and all values in prefs. A feast's gifts went by the day that stood as its run.
SharedRun EventRun::ofOlderGame(const JSONNode& progress) const {
    auto prefs = D::i<IPersistentPrefs>();
    std::string name = event_.name();
    auto end = parseDateTime(JSON::objectOf(prefs->getString(endDatesPref, ""))[name].value());
    if (!end) end = parseDateTime(prefs->getString(name + lastRunEndKey, ""));
    SharedRun run{.progress = progress.toString()};
    if (!end || prefs->getInt(name + levelsProgressKey, -1) < 0) run.end();
    if (!end) return run;
    run.from = parseDateTime(progress["run"].value())
                   .value_or(*end - std::chrono::seconds(prefs->getInt(name + durationKey, 0)));
    run.until = *end;
    return run;
}

bool EventRun::owns(const std::string& pref) const {
    auto& run = state();
    return !run.isOver() && run.prefs.contains(pref);
}

std::string EventRun::value(const std::string& pref) const {
    return owns(pref) ? state().prefs.at(pref) : D::i<IPersistentPrefs>()->getString(pref, "");
}

void EventRun::setValue(const std::string& pref, const std::string& value) {
    if (owns(pref)) runs_.present().prefs[pref] = value;
    D::i<IPersistentPrefs>()->setString(pref, value);
}

void EventRun::begin(std::optional<DateTime> window) {
    runs(); // the stored ones
    runs_.begin(window);
}

void EventRun::takeValues(const std::vector<std::string>& prefs, const SharedRun::Amounts& amounts) {
    auto& run = runs_.present();
    for (auto& pref : prefs) run.prefs[pref] = D::i<IPersistentPrefs>()->getString(pref, "");
    run.devices = {{"", {.amounts = amounts}}};
}

}
