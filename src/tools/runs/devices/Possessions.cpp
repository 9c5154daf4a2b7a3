#include "tools/runs/devices/Possessions.h"

#include "engine/base/Files.h"
#include "live/events/framework/SharedRuns.h"
#include "tools/runs/devices/DeviceVisit.h"

namespace game {

namespace {

// What may differ, by how its name begins, and why.
struct Exception {
    std::string_view name;
    const char* why;
    bool isUntouched = false; // only as long as the player has won nothing in it
};
constexpr Exception mayDiffer[]{
    {"life", "they grow by themselves, at each device's own time"},
    {"rum", "nobody counts stars here: levels are won without their show"},
    {"piggyBank", "begins when the player comes and rests after its end, by what the device has heard of"},
    {"treasureMap", "likewise"},
    {"buoys", "likewise"},
    {"halloween", "its candles burn down by the hour at which a device has lit them"},
    {"cameBack", "for who was away: without a network no device knows that he played on another one"},
    {"parcel", "what is in it depends on the days of which the device has heard: the player writes it down"},
    {"cascade", "takes the place of another event that is full, which not every device has heard of", true},
    {"collect", "likewise", true},
    {"streak", "likewise", true},
};
constexpr const char* anything = "anything";

bool mayBeAnything(std::string_view name, bool isUntouched = false) {
    return std::ranges::any_of(mayDiffer, [&](auto& one) {
        return name.starts_with(one.name) && (isUntouched || !one.isUntouched);
    });
}

}

Possessions::Possessions(const std::filesystem::path& device, const JSONNode& notes) {
    JSONNode data = JSONNode::parse(Files::read(device / "ud.json").value_or("{}"));
    values_["levels"] = Text::toText(data["lvls"].count());
    addResources(data, notes);
    addEvents(data);
}

// Each gift that has a mark stands among what was applied: "gift:parcel.1829383147.legacy_0_0.35:gold".
void Possessions::addResources(const JSONNode& data, const JSONNode& notes) {
    constexpr std::string_view gift = "gift:";
    std::map<std::string, int> amounts;
    std::set<std::string> feasts;
    for (auto& [name, resource] : data["resources"].members())
        amounts[name] = resource["count"].asInt() - notes["parcels"][name].asInt();
    for (auto& [name, last] : data["latestAppliedMods"].members()) {
        if (!name.starts_with(gift)) continue;
        std::string mark = name.substr(gift.size()), resource = mark.substr(mark.rfind(':') + 1);
        int amount = Text::parse<int>(mark.substr(mark.rfind('.') + 1, mark.rfind(':') - mark.rfind('.') - 1))
                         .value_or(0);
        if (mark.starts_with("christmas.")) feasts.insert(mark.substr(0, mark.rfind('.')));
        if (!mayBeAnything(mark))
            values_[mark] = "there";
        else if (!mark.starts_with("parcel"))
            amounts[resource] -= amount;
    }
    int boots = notes[DeviceVisit::bootsKey].count();
    if (int(feasts.size()) < boots)
        missing_ = Text::format("\n    {0} gifts of feasts, and not {1}", feasts.size(), boots);
    for (auto& [name, amount] : amounts)
        if (amount && !mayBeAnything(name)) values_[name] = Text::toText(amount);
}

// Of each the last run.
void Possessions::addEvents(const JSONNode& data) {
    constexpr std::string_view suffix = "Progress";
    static const std::set<std::string> addedUp{"collect", "cocktail", "juiceBar"};
    for (auto& [name, pref] : data["PersistentPrefsUD"].members()) {
        if (!name.ends_with(suffix)) continue;
        std::string event = name.substr(0, name.size() - suffix.size());
        auto runs = SharedRuns::of(pref["data"]["v"].value());
        if (!runs) continue;
        auto& run = runs->present();
        std::string done = event == "battlePass"     ? Text::toText(run.sum("miles"))
                           : addedUp.contains(event) ? Text::toText(run.sum("levels"))
                                                     : run.prefs[event + "LevelsProgress"];
        values_[event] =
            mayBeAnything(event, done == "0")
                ? anything
                : Text::format("{0} done of the run of {1}{2}", done, toText(run.from, "yyyy-MM-dd HH"),
                               run.isOver() ? ", which is over" : "");
    }
}

std::string Possessions::differences(const Possessions& expected) const {
    std::string lines;
    auto all = values_;
    all.insert(expected.values_.begin(), expected.values_.end());
    auto valueIn = [](const Possessions& one, const std::string& name) {
        auto value = one.values_.find(name);
        return value == one.values_.end() ? "nothing" : value->second;
    };
    for (auto& [name, value] : all)
        if (auto here = valueIn(*this, name), there = valueIn(expected, name);
            here != there && here != anything && there != anything)
            lines += Text::format("\n    {0}: {1}, and not {2}", name, here, there);
    return lines;
}

}
