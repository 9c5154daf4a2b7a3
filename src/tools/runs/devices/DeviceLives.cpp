#include "tools/runs/devices/DeviceLives.h"

#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"

namespace game {

static constexpr std::array names{"phone", "tablet", "old"};

auto DeviceLives::planLife(uint64_t number) -> std::vector<Visit> {
    using namespace std::chrono;
    Random chance(number);
    int devices = std::array{2, 2, 2, 3, 1}[size_t(chance.range(0, 5))];
    int visits = chance.range(8, 18);
    auto time = sys_days(year(2027) / 1 / 1) + minutes(chance.range(0, 365 * 24 * 60));
    std::vector<Visit> all;
    std::set<int> known;     // devices
    sys_days parcelDay = {}; // of the last one
    int ticket = chance.range(0, visits);
    for (int i = 0; i < visits; ++i) {
        Visit visit{
            .time = time, .device = i ? chance.range(0, devices) : 0, .latency = "0.05-0.4", .plan = {}};
        auto& plan = visit.plan;
        bool isNew = known.insert(visit.device).second;
        int network = isNew ? 0 : chance.range(0, 6);
        if (network == 1 || network == 2) visit.latency = network == 1 ? "0.5-3" : "3-15";
        if (network == 3) plan.connected = 1e9;
        if (network == 4) plan.connected = chance.range(1., 15.);
        if (network == 5) plan.disconnected = chance.range(1., 15.);
        plan.levels = i ? chance.range(0, 4) : 0;
        plan.takesGifts = !chance.range(0, 3);
        plan.buysTicket = i == ticket;
        auto day = floor<days>(time - hours(8));
        plan.takesParcel = day != parcelDay && chance.range(0, 4);
        if (plan.takesParcel) parcelDay = day;
        if (!chance.range(0, 4)) plan.away = std::array{3, 400, 5000}[size_t(chance.range(0, 3))];
        if (!isNew && !chance.range(0, 4)) plan.killed = chance.range(0., 8.);
        all.push_back(visit);
        time += minutes(chance.range(0, 3) ? chance.range(120, 1500) : chance.range(1500, 6000));
    }
    for (int round = 0; round < 2; ++round)
        for (int device = 0; device < devices; ++device, time += minutes(90))
            if (known.contains(device))
                all.push_back({.time = time,
                               .device = device,
                               .latency = "0.05-0.4",
                               .plan = {.takesGifts = true, .meets = true}});
    return all;
}

std::string DeviceLives::liveOne(uint64_t number, const std::filesystem::path& folder) const {
    auto visits = planLife(number);
    std::string find;
    try {
        auto devices = liveOn(visits, folder / "several", number, false);
        std::filesystem::create_directory(folder / "one");
        auto notes = JSONNode::parse(Files::read(folder / "several/notes.json").value());
        JSONClass repeated;
        repeated["visits"] = notes["visits"];
        Files::replace(folder / "one/notes.json", repeated.toString());
        auto expected = liveOn(visits, folder / "one", number, true)[0];
        for (auto& device : devices) {
            auto all = device;
            all.insert(expected.begin(), expected.end());
            for (auto& [name, value] : all)
                if (device[name] != expected[name])
                    find += Text::format("\n    {0}: \"{1}\", and on one device \"{2}\"", name, device[name],
                                         expected[name]);
        }
    } catch (const Error& error) {
        find = error.what();
    }
    return find;
}

static std::string describe(const auto& visit) {
    auto& plan = visit.plan;
    std::string text = " latency " + visit.latency;
    if (plan.connected > 0) text += Text::format(" online from {0:0.0}", plan.connected);
    if (plan.disconnected < 1e9) text += Text::format(" offline from {0:0.0}", plan.disconnected);
    text += Text::format(" levels {0}", plan.levels);
    if (plan.takesParcel) text += " parcel";
    if (plan.buysTicket) text += " ticket";
    if (plan.takesGifts) text += " gifts";
    if (plan.away > 0) text += Text::format(" away {0}", plan.away);
    if (plan.killed) text += Text::format(" killed {0:0.0}", *plan.killed);
    if (plan.meets) text += " meets";
    return text;
}

auto DeviceLives::liveOn(const std::vector<Visit>& visits, const std::filesystem::path& folder,
                         uint64_t number, bool isOneDevice) const -> std::vector<Possessions> {
    std::filesystem::create_directories(folder / "server/players");
    std::string owned;
    for (auto* name : names) owned += (owned.empty() ? "\"" : ", \"") + std::string(name) + "\"";
    Files::replace(folder / "server/players/1.json", "{\"devices\": [" + owned + "]}");
    std::set<int> known;
    std::map<int, Possessions> after;
    std::string story;
    int number_ = 0;
    for (auto visit : visits) {
        if (isOneDevice) {
            visit.device = 0;
            visit.latency = "0.05-0.4";
            visit.plan.connected = 0;
            visit.plan.disconnected = 1e9;
            visit.plan.killed.reset();
            visit.plan.repeats = true;
        }
        auto device = folder / names[size_t(visit.device)];
        if (known.insert(visit.device).second) {
            std::filesystem::create_directories(device);
            std::filesystem::create_directory_symlink("../server", device / "server");
            Files::replace(device / "device_id", names[size_t(visit.device)]);
        }
        visit.plan.notes = folder;
        visit.plan.number = number_++;
        this->visit(visit, device, number, known.size() == 1);
        auto& before = after[visit.device];
        auto now = possessions(device);
        story +=
            toText(visit.time, "yyyy-MM-dd HH:mm ") + names[size_t(visit.device)] + describe(visit) + "\n";
        for (auto& [name, value] : now)
            if (before[name] != value) story += "    " + name + " " + value + "\n";
        before = now;
        Files::replace(folder / "story.txt", story);
    }
    std::vector<Possessions> all;
    for (int device : known) all.push_back(possessions(folder / names[size_t(device)]));
    return all;
}

void DeviceLives::visit(const Visit& visit, const std::filesystem::path& device, uint64_t seed,
                        bool isFirst) const {
    std::vector<std::string> options{"--headless",
                                     "--fresh",
                                     "--no-lessons",
                                     "--step",
                                     "0.05",
                                     "--seed",
                                     std::to_string(seed),
                                     "--data",
                                     device,
                                     "--clock",
                                     toText(visit.time, "yyyy-MM-dd HH:mm"),
                                     "--server",
                                     "own",
                                     "--own-server",
                                     arguments_.ownServer,
                                     "--latency",
                                     visit.latency};
    if (isFirst) options.insert(options.end(), {"--won", std::to_string(DeviceVisit::firstLevels)});
    std::filesystem::remove(visit.plan.notes / DeviceVisit::killedFile);
    auto find = start<DeviceVisit>(options, visit.plan);
    if (!find && !std::filesystem::exists(visit.plan.notes / DeviceVisit::killedFile))
        find = "the game ended by itself";
    if (find && !find->empty()) throw Error(toText(visit.time) + " on " + device.string() + ": " + *find);
}

auto DeviceLives::possessions(const std::filesystem::path& device) -> Possessions {
    static const std::set<std::string> others{"life", "rum", "exp", "battlePassTicket"};
    static const std::set<std::string> ownTimes{"piggyBank", "treasureMap", "buoys", "luckyHours", "streak"};
    Possessions all;
    JSONNode data = JSONNode::parse(Files::read(device / "ud.json").value_or("{}"));
    JSONNode notes = JSONNode::parse(Files::read(device / "../notes.json").value_or("{}"));
    std::map<std::string, int> resources;
    for (auto& [name, resource] : data["resources"].members())
        if (!others.contains(name))
            resources[name] = resource["count"].asInt() - notes["parcels"][name].asInt();
    for (auto& [name, id] : data["latestAppliedMods"].members()) {
        if (!name.starts_with("gift:")) continue;
        auto dot = name.rfind('.'), colon = name.rfind(':');
        if (name.starts_with("gift:cameBack."))
            resources[name.substr(colon + 1)] -=
                Text::parse<int>(name.substr(dot + 1, colon - dot - 1)).value_or(0);
        else if (!name.starts_with("gift:parcel"))
            all[name] = "came";
    }
    for (auto& [name, count] : resources)
        if (count) all[name] = Text::toText(count);
    all["levels"] = Text::toText(data["lvls"].count());
    for (auto& [name, pref] : data["PersistentPrefsUD"].members()) {
        if (!name.ends_with("Progress") || name.ends_with("LevelsProgress")) continue;
        std::string event = name.substr(0, name.size() - std::string("Progress").size());
        if (ownTimes.contains(event)) continue;
        JSONNode progress = JSONNode::parse(pref["data"]["v"].value());
        if (!progress.isObject() || !progress.containsKey("run")) continue;
        auto run = SharedRun::of(progress);
        bool isSum = event == "collect" || event == "cocktail" || event == "juiceBar";
        std::string levels = event == "battlePass" ? Text::toText(run->sum("miles"))
                             : isSum               ? Text::toText(run->sum("levels"))
                                                   : run->prefs[event + "LevelsProgress"];
        all[event] = Text::format("{0} {1} {2} paid {3}", toText(run->from, "yyyy-MM-dd HH"),
                                  int(run->isOver), levels, run->prefs[event + "LastRewardedLevel"]);
    }
    return all;
}

}
