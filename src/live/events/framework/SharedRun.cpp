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
    progress.add(runKey, json);
}

std::optional<SharedRun> SharedRun::of(const JSONNode& progress) {
    if (!progress.isObject() || !progress.containsKey(runKey)) return {};
    JSONNode json = progress[runKey];
    SharedRun run{.from = json["from"].asDateTime(),
                  .until = json["until"].asDateTime(),
                  .before = json["before"].asDateTime(),
                  .isOfCalendar = json["calendar"].asInt() != 0,
                  .isOver = json["over"].asInt() != 0,
                  .far = json["far"].asInt(),
                  .saves = json["saves"].asInt()};
    for (auto& [name, text] : json["prefs"].members()) run.prefs[name] = text.value();
    for (auto& [name, one] : json["devices"].members()) {
        auto& device = run.devices[name == "-" ? "" : name];
        for (auto& [key, value] : one.members())
            (key == changesKey ? device.changes : device.amounts[key]) = value.asInt();
    }
    return run;
}

static bool knows(const SharedRun& run, const SharedRun& other) {
    return std::ranges::all_of(other.devices, [&](auto& entry) {
        auto known = run.devices.find(entry.first);
        return entry.second.changes <= (known == run.devices.end() ? 0 : known->second.changes);
    });
}

static void addDevices(SharedRun& run, const SharedRun& other) {
    for (auto& [name, device] : other.devices) {
        auto& known = run.devices[name];
        if (known.changes < device.changes) known = device;
    }
}

std::optional<std::string> SharedRun::join(const std::string& one, const std::string& other) {
    if (!JSON::isWhole(one) || !JSON::isWhole(other)) return {};
    JSONNode json = JSONNode::parse(one), otherJson = JSONNode::parse(other);
    auto run = of(json), otherRun = of(otherJson);
    if (!run || !otherRun) return {};
    if (!run->isSame(*otherRun)) return run->comesAfter(*otherRun) ? one : other;
    bool knowsOther = knows(*run, *otherRun), isKnown = knows(*otherRun, *run);
    if (knowsOther && isKnown)
        return std::tuple(run->saves, one) > std::tuple(otherRun->saves, other) ? one : other;
    if (knowsOther || isKnown) return knowsOther ? one : other;

    auto rank = [](const SharedRun& run, const std::string& text) { return std::tuple(run.far, text); };
    if (rank(*run, one) < rank(*otherRun, other)) {
        std::swap(run, otherRun);
        std::swap(json, otherJson);
    }
    addDevices(*run, *otherRun);
    run->saves = std::max(run->saves, otherRun->saves);
    run->isOver &= otherRun->isOver; // else what only one of them knew would never be paid
    for (auto& [name, text] : run->prefs)
        if (auto paid = otherRun->prefs.find(name); name.ends_with(paidKey) && paid != otherRun->prefs.end())
            text = Text::toText(
                std::max(Text::parse<int>(text).value_or(-1), Text::parse<int>(paid->second).value_or(-1)));
    run->addTo(json);
    return json.toString();
}

}
