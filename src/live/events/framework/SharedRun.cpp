#include "live/events/framework/SharedRun.h"

namespace game {

static constexpr const char* changesKey = "changes";

int SharedRun::sum(const std::string& amount) const {
    int sum = 0;
    for (auto& [name, device] : devices)
        if (auto own = device.amounts.find(amount); own != device.amounts.end()) sum += own->second;
    return sum;
}

bool SharedRun::isOver() const {
    auto isPaid = [this](auto& amount) {
        auto known = paid->find(amount.first);
        return sum(amount.first) <= (known == paid->end() ? 0 : known->second);
    };
    return paid && std::ranges::all_of(devices, [&](auto& device) {
               return std::ranges::all_of(device.second.amounts, isPaid);
           });
}

bool SharedRun::isPlayed() const {
    return std::ranges::any_of(devices, [](auto& entry) { return entry.second.changes > 0; });
}

void SharedRun::count(const std::string& device, const Amounts& amounts, bool isChange) {
    auto& own = devices[device];
    for (auto& [name, amount] : amounts)
        if (int more = amount - sum(name)) {
            own.amounts[name] += more;
            isChange = true;
        }
    own.changes += isChange;
    savedBy = device;
    ++saves;
}

void SharedRun::end() {
    if (!paid) paid.emplace();
    for (auto& [name, device] : devices)
        for (auto& [amount, value] : device.amounts) (*paid)[amount] = std::max((*paid)[amount], sum(amount));
}

void SharedRun::takeIn(SharedRun other) {
    auto rank = [](auto& run) { return std::tie(run.far, run.saves, run.savedBy, run.progress); };
    if (rank(*this) < rank(other)) std::swap(*this, other);
    for (auto& [name, device] : other.devices)
        if (!name.empty()) devices[name] = std::max(devices[name], device);
    if (!paid) std::swap(paid, other.paid);
    if (other.paid)
        for (auto& [amount, sum] : *other.paid) (*paid)[amount] = std::max((*paid)[amount], sum);
    for (auto& [name, text] : other.prefs)
        if (auto reward = prefs.find(name); name.ends_with(paidKey) && reward != prefs.end())
            reward->second = std::max(text, reward->second, [](auto& one, auto& more) {
                return Text::parse<int>(one).value_or(-1) < Text::parse<int>(more).value_or(-1);
            });
}

JSONClass SharedRun::toJson() const {
    JSONClass json, prefsJson, devicesJson;
    json["from"] = from;
    json["until"] = until;
    json["calendar"] = Text::toText(int(isOfCalendar));
    json["over"] = Text::toText(int(isOver())); // for older games
    json["far"] = Text::toText(far);
    json["saves"] = Text::toText(saves);
    json["savedBy"] = savedBy;
    for (auto& [name, text] : prefs) prefsJson[name] = text;
    json["prefs"] = prefsJson;
    auto write = [](const JSONNode& to, auto& amounts) {
        for (auto& [amount, value] : amounts)
            if (value) to.add(amount, Text::toText(value));
    };
    for (auto& [name, device] : devices) {
        JSONClass one;
        one[changesKey] = Text::toText(device.changes);
        write(one, device.amounts);
        devicesJson.add(name.empty() ? "-" : name, one);
    }
    json["devices"] = devicesJson;
    if (paid) {
        JSONClass sums;
        write(sums, *paid);
        json["sums"] = sums;
    }
    return json;
}

SharedRun SharedRun::of(const JSONNode& json) {
    SharedRun run{.from = json["from"].asDateTime(),
                  .until = json["until"].asDateTime(),
                  .isOfCalendar = json["calendar"].asInt() != 0,
                  .far = json["far"].asInt(),
                  .saves = json["saves"].asInt(),
                  .savedBy = json["savedBy"].value()};
    for (auto& [name, text] : json["prefs"].members()) run.prefs[name] = text.value();
    for (auto& [name, one] : json["devices"].members()) {
        auto& device = run.devices[name == "-" ? "" : name];
        for (auto& [key, value] : one.members())
            (key == changesKey ? device.changes : device.amounts[key]) = value.asInt();
    }
    if (json["sums"].isObject()) {
        run.paid.emplace();
        for (auto& [name, sum] : json["sums"].members()) (*run.paid)[name] = sum.asInt();
    } else if (json["over"].asInt()) { // stored by an older game
        run.end();
    }
    return run;
}

}
