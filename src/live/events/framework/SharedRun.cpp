#include "live/events/framework/SharedRun.h"

#include "core/json/JSON.h"
#include "core/settings/DeviceIDHelper.h"

namespace game {

static constexpr const char *runKey = "run", *changesKey = "changes";

// Without a calendar each device begins a run at a time of its own. One that begins while the other runs is the same, unless it
// began after that was over.
bool SharedRun::isSame(const SharedRun& other) const {
    if (before >= other.from || other.before >= from) return false;
    return from == other.from || (from < other.until && other.from < until);
}

// The clock may have been ahead when one of them began.
bool SharedRun::comesAfter(const SharedRun& other) const {
    if (before >= other.from) return true;
    return other.before < from && from > other.from;
}

int SharedRun::sum(const std::string& amount) const {
    int sum = 0;
    for (auto& [name, device] : devices)
        if (auto own = device.amounts.find(amount); own != device.amounts.end()) sum += own->second;
    return sum;
}

void SharedRun::count(const Amounts& amounts, bool isChange) {
    auto& own = devices[DeviceIDHelper::getAnonymous()];
    for (auto& [name, amount] : amounts)
        if (int more = amount - sum(name)) {
            own.amounts[name] += more;
            isChange = true;
        }
    own.changes += isChange;
    ++saves;
}

void SharedRun::beginWith(const Amounts& amounts) { devices = {{"", {.amounts = amounts}}}; }

void SharedRun::addTo(JSONNode& progress) const {
    JSONClass json, prefsJson, devicesJson;
    json["from"] = from;
    json["until"] = until;
    json["before"] = before;
    json["calendar"] = int(isOfCalendar);
    json["over"] = int(isOver);
    json["far"] = far;
    json["saves"] = saves;
    for (auto& [name, text] : prefs) prefsJson[name] = text;
    json["prefs"] = prefsJson;
    for (auto& [name, device] : devices) {
        JSONClass one;
        one[changesKey] = device.changes;
        for (auto& [amount, value] : device.amounts) one[amount] = value;
        devicesJson.add(name.empty() ? "-" : name, one);
    }
    json["devices"] = devicesJson;
    for (auto& [name, place] : paid) {
        JSONClass one;
        one[runKey] = place.run;
        one[changesKey] = place.changes;
        json["paid"][name] = one;
    }
    if (!earlier.empty()) json["earlier"] = earlier;
    progress.add(runKey, json);
}

std::optional<SharedRun> SharedRun::of(const JSONNode& progress) {
    if (!progress.isObject() || !progress[runKey].isObject())
        return {}; // an older game's feasts kept a text there
    JSONNode json = progress[runKey];
    SharedRun run{.from = json["from"].asDateTime(),
                  .until = json["until"].asDateTime(),
                  .before = json["before"].asDateTime(),
                  .isOfCalendar = json["calendar"].asInt() != 0,
                  .isOver = json["over"].asInt() != 0,
                  .far = json["far"].asInt(),
                  .saves = json["saves"].asInt(),
                  .earlier = json["earlier"].value()};
    for (auto& [name, text] : json["prefs"].members()) run.prefs[name] = text.value();
    for (auto& [name, one] : json["devices"].members()) {
        auto& device = run.devices[name == "-" ? "" : name];
        for (auto& [key, value] : one.members())
            (key == changesKey ? device.changes : device.amounts[key]) = value.asInt();
    }
    for (auto& [name, one] : json["paid"].members())
        run.paid[name] = {one[runKey].asDateTime(), one[changesKey].asInt()};
    return run;
}

static bool knows(const SharedRun& run, const SharedRun& other) {
    return std::ranges::all_of(other.devices, [&](auto& entry) {
        auto known = run.devices.find(entry.first);
        return entry.second.changes <= (known == run.devices.end() ? 0 : known->second.changes);
    });
}

static bool isPlayed(const SharedRun& run) {
    return std::ranges::any_of(run.devices, [](auto& entry) { return entry.second.changes > 0; });
}

// As far as those know who have begun the later one. Older games only note when the run before it began.
static bool isPaid(const SharedRun& earlier, const SharedRun& later) {
    if (earlier.isOver) return true;
    if (later.paid.empty()) return later.before >= earlier.from;
    return std::ranges::all_of(earlier.devices, [&](auto& entry) {
        auto paid = later.paid.find(entry.first);
        SharedRun::Place place{earlier.from, entry.second.changes};
        return !place.changes || (paid != later.paid.end() && paid->second >= place);
    });
}

// Whether the first of two states counts.
static bool goesOn(const SharedRun& run, const std::string& text, const SharedRun& other,
                   const std::string& otherText) {
    if (!run.isSame(other)) {
        bool isLater = run.comesAfter(other);
        auto &later = isLater ? run : other, &earlier = isLater ? other : run;
        return isLater == (isPaid(earlier, later) || (isPlayed(later) && !later.isOver));
    }
    bool knowsOther = knows(run, other), isKnown = knows(other, run);
    if (knowsOther != isKnown) return knowsOther;
    auto rank = [&](auto& run, auto& text) { return std::tuple(isKnown ? run.saves : run.far, text); };
    return rank(run, text) > rank(other, otherText);
}

// The stored progress of a run as it goes along with the next one; empty: there is nothing in it.
static std::string asEarlier(const std::string& progress) {
    JSONNode json = JSON::objectOf(progress);
    auto run = SharedRun::of(json);
    if (!run || run->far <= 0) return "";
    if (run->earlier.empty()) return progress;
    run->earlier.clear();
    run->addTo(json);
    return json.toString();
}

bool SharedRun::owes() const {
    auto run = of(JSON::objectOf(earlier));
    return run && !run->isOver;
}

static void addUp(SharedRun& run, const SharedRun& other) {
    const SharedRun before = run;
    for (auto& [name, device] : other.devices)
        if (auto& known = run.devices[name]; known.changes < device.changes) known = device;
    run.saves = std::max(run.saves, other.saves);
    // Else what only one of them knew, and what both have reached together, would never be paid.
    run.isOver &= other.isOver;
    for (auto& [name, device] : other.devices)
        for (auto& [amount, value] : device.amounts)
            run.isOver &= run.sum(amount) <= std::max(before.sum(amount), other.sum(amount));
    for (auto& [name, text] : run.prefs)
        if (auto paid = other.prefs.find(name);
            name.ends_with(SharedRun::paidKey) && paid != other.prefs.end())
            text = Text::toText(
                std::max(Text::parse<int>(text).value_or(-1), Text::parse<int>(paid->second).value_or(-1)));
}

void SharedRun::takeIn(const SharedRun& other, const std::string& progress) {
    bool isOther = !isSame(other);
    if (!isOther && !knows(*this, other)) addUp(*this, other);
    for (auto& [name, place] : other.paid) paid[name] = std::max(paid[name], place);
    for (auto& [name, device] : other.devices)
        if (isOther && other.isOver && device.changes)
            paid[name] = std::max(paid[name], Place{other.from, device.changes});
    for (auto& text : {other.earlier, isOther && comesAfter(other) ? asEarlier(progress) : ""}) {
        auto run = of(JSON::objectOf(text));
        if (run && !isSame(*run)) earlier = join(earlier, text).value_or(text);
    }
}

std::optional<std::string> SharedRun::join(const std::string& one, const std::string& other) {
    if (!JSON::isWhole(one) || !JSON::isWhole(other)) return {};
    auto run = of(JSONNode::parse(one)), otherRun = of(JSONNode::parse(other));
    if (!run || !otherRun) return {};
    bool isOther = goesOn(*otherRun, other, *run, one);
    if (isOther) std::swap(run, otherRun);
    auto& text = isOther ? other : one;
    // The next run gives way, and may know more of this one.
    auto known = of(JSON::objectOf(otherRun->earlier));
    if (known && known->isSame(*run) && !knows(*run, *known))
        return join(join(text, otherRun->earlier).value(), isOther ? one : other);
    SharedRun joined = *run;
    joined.takeIn(*otherRun, isOther ? one : other);
    if (joined == *run) return text;
    JSONNode progress = JSONNode::parse(text);
    joined.addTo(progress);
    return progress.toString();
}

}
