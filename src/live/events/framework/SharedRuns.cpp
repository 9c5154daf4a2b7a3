#include "live/events/framework/SharedRuns.h"

#include "core/json/JSON.h"

namespace game {

static constexpr const char *runKey = "run", *othersKey = "others", *progressKey = "progress";
// What a device has earned and not been paid is lost once so many later ones have begun elsewhere.
static constexpr size_t most = 3;

std::optional<SharedRuns> SharedRuns::of(const std::string& text) {
    if (!JSON::isWhole(text)) return {};
    SharedRuns runs;
    auto read = [&](const JSONNode& json, const JSONNode& progress) {
        auto run = SharedRun::of(json);
        run.progress = progress.toString();
        runs.add(run);
    };
    JSONNode progress = JSON::objectOf(text), run = progress.remove(runKey);
    if (!run.isObject()) return {}; // an older game's feasts kept a text there
    read(run, progress);
    for (auto& other : run[othersKey].childs()) read(other, other[progressKey]);
    // An older game kept the one before it as a text, in which stood the one before that.
    JSONNode earlier = JSON::objectOf(run["earlier"].value()), earlierRun = earlier.remove(runKey);
    if (earlierRun.isObject()) read(earlierRun, earlier);
    return runs;
}

std::string SharedRuns::toText() const {
    JSONNode progress, run;
    JSONArray others;
    DateTime before = {};
    for (auto& [from, one] : runs_) {
        JSONNode json = one.toJson(), own = JSON::objectOf(one.progress);
        own.remove(runKey);                           // else they would stand in each other
        json["before"] = std::exchange(before, from); // for older games
        if (from == presentFrom()) {
            progress = own;
            run = json;
        } else {
            json.add(progressKey, own);
            others.add(json);
        }
    }
    run.add(othersKey, others);
    progress.add(runKey, run);
    return progress.toString();
}

DateTime SharedRuns::presentFrom() const {
    DateTime last = runs_.rbegin()->first;
    for (auto& [from, run] : runs_) {
        if (run.isOver()) continue;
        if (run.isPlayed()) return from;
        last = from;
    }
    return last;
}

bool SharedRuns::isAnotherPlayed() const {
    return std::ranges::any_of(runs_, [&](auto& entry) {
        return entry.first != presentFrom() && entry.second.isPlayed() && !entry.second.isOver();
    });
}

void SharedRuns::add(const SharedRun& run) {
    if (auto [known, isNew] = runs_.try_emplace(run.from, run); !isNew) known->second.takeIn(run);
    if (runs_.size() > most) runs_.erase(runs_.begin());
}

// The clock may have been ahead when the last one began: then the window counts for nothing.
void SharedRuns::begin(std::optional<DateTime> window) {
    for (auto& [from, run] : runs_) run.end(); // one that can't be read any more isn't yet
    auto last = runs_.rbegin()->first;
    bool isOfCalendar = window && *window > last;
    add({.from = isOfCalendar ? *window : last + std::chrono::days(1), .isOfCalendar = isOfCalendar});
}

std::optional<std::string> SharedRuns::join(const std::string& one, const std::string& other) {
    auto runs = of(one), others = of(other);
    if (!runs || !others) return {};
    for (auto& [from, run] : others->runs_) runs->add(run);
    return runs->toText();
}

}
