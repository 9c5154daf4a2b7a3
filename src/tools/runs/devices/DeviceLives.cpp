/*
 * Lives one player's life on up to three devices with poor networks and kills, then the same life
 * on a single device with neither, and compares what the player owns in the end. plan() draws the
 * whole life from its number, liveThrough() plays it visit by visit against a local server, and
 * visit() starts the game in a process of its own. A failed visit throws, and liveOne() turns that
 * into its find.
 */
#include "tools/runs/devices/DeviceLives.h"

#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "tools/runs/LocalServer.h"
#include "tools/runs/devices/Possessions.h"

namespace game {

// The first one is special: each life begins on it, and onOneDevice() puts all visits there.
static constexpr std::array devices{"phone", "tablet", "old"};

static JSONNode notesOf(const std::filesystem::path& folder) {
    return JSONNode::parse(Files::read(folder / DeviceVisit::notesFile).value_or("{}"));
}

std::string DeviceLives::liveOne(uint64_t number, const std::filesystem::path& folder) const {
    if (arguments_.ownServer.empty()) return "it needs --own-server scripts/server.py";
    auto life = plan(number);
    auto several = folder / "several", one = folder / "one";
    try {
        liveThrough(life, several);
        if (std::ranges::any_of(life, &Visit::movesCalendar)) // there is nothing to compare
            return Possessions(several / devices[0], notesOf(several)).missing();
        std::filesystem::create_directories(one);
        JSONClass won; // the same levels
        // The second life takes its levels from the notes of the first, so it can only come after
        // it.
        won.add(DeviceVisit::visitsKey, notesOf(several)[DeviceVisit::visitsKey]);
        Files::replace(one / DeviceVisit::notesFile, won.toString());
        liveThrough(onOneDevice(life), one);
    } catch (const Error& error) {
        return error.what();
    }
    Possessions expected(one / devices[0], notesOf(one));
    std::string find = expected.missing();
    for (auto* device : devices)
        if (std::filesystem::exists(several / device))
            if (auto lines = Possessions(several / device, notesOf(several)).differences(expected);
                !lines.empty())
                find += std::string("\n  ") + device + lines;
    return find;
}

// Each new device finds a network at first, and with it the player's progress.
auto DeviceLives::plan(uint64_t number) -> Life {
    using namespace std::chrono;
    using Network = DeviceVisit::Network;
    // The number alone decides the life, so one more draw, or another order of them, gives every
    // number another life.
    Random chance(number);
    // One life in six has a single device, four have two and one has three. The upper end is left
    // out, so there are 8 to 14 visits before the closing rounds.
    int owned = std::array{1, 2, 2, 2, 2, 3}[size_t(chance.range(0, 6))], visits = chance.range(8, 15);
    bool isFeast = !chance.range(0, 4); // and of the year before
    auto time = isFeast ? sys_days(year(2026) / 12 / 21) + minutes(chance.range(0, 4 * 24 * 60))
                        : sys_days(year(2027) / 1 / 1) + minutes(chance.range(0, 365 * 24 * 60));
    Life life;
    std::set<std::string> known;
    sys_days parcel = {}; // the day of the last one
    // With several devices move is -1, which no visit has, so the calendar moves only in lives
    // with one device.
    int ticket = chance.range(0, visits), move = owned == 1 ? chance.range(1, visits) : -1;
    for (int i = 0; i < visits; ++i) {
        Visit visit{.time = time, .device = devices[size_t(i ? chance.range(0, owned) : 0)]};
        auto& plan = visit.plan;
        bool isNew = known.insert(visit.device).second;
        visit.movesCalendar = i == move;
        // Kind 0 is the plain network; 1 and 2 are slow, 3 has none, and in 4 and 5 it comes or
        // goes at the moment drawn below.
        int kind = isNew || owned == 1 ? 0 : chance.range(0, 6);
        double moment = kind > 3 ? chance.range(1., 15.) : 0;
        plan.network = std::array<Network, 6>{{{},
                                               {.latency = "0.5-3"},
                                               {.latency = "3-15"},
                                               {.begins = Network::never},
                                               {.begins = moment},
                                               {.ends = moment}}}[size_t(kind)];
        plan.isAlone = owned == 1;
        plan.levels = i ? chance.range(0, 4) : 0;
        plan.takesGifts = !chance.range(0, 3);
        plan.buysTicket = i == ticket;
        constexpr hours parcelsCome(8);
        // The day of parcels begins at 8:00, so 7:30 on 5 March still belongs to 4 March. Only the
        // first visit of such a day takes one, on whichever device it is.
        auto day = floor<days>(time - parcelsCome);
        plan.takesParcel = day != std::exchange(parcel, day);
        if (!chance.range(0, 4)) plan.away = std::array{3, 400, 5000}[size_t(chance.range(0, 3))];
        if (!isNew && !chance.range(0, 4)) plan.killed = chance.range(0., 8.);
        life.push_back(visit);
        // Two pauses in three last from 2 to 25 hours, the others up to 100.
        time += minutes(chance.range(0, 3) ? chance.range(120, 1500) : chance.range(1500, 6000));
        // After the third visit a feast life leaps ahead: from 24 December 2026 to 19 December
        // 2027, and so into the next feast.
        if (isFeast && i == 2) time += days(360);
    }
    // A device that comes early in the first round can't have what a later one brings, so each
    // comes twice.
    for (int round = 0; round < 2; ++round)
        for (auto& device : known) {
            life.push_back({.time = time, .device = device, .plan = {.takesGifts = true, .meets = true}});
            time += minutes(90);
        }
    // The closing visits need numbers too, so these are given last. The number makes the seed of
    // the start, and visit 0 is the one that gets levels won beforehand.
    for (int i = 0; auto& visit : life) visit.plan.number = i++;
    return life;
}

auto DeviceLives::onOneDevice(Life life) -> Life {
    // The life is a copy. Times, levels and purchases stay as they were, so any difference comes
    // from devices, networks and kills.
    for (auto& visit : life) {
        visit.device = devices[0];
        visit.plan.network = {};
        visit.plan.killed.reset();
        visit.plan.repeats = visit.plan.isAlone = true;
    }
    return life;
}

// All that the game reads at each start, so it may not grow with the years. The databases are only asked.
static void checkSize(const std::filesystem::path& device) {
    constexpr uintmax_t most = 500'000;
    uintmax_t bytes = 0;
    for (auto& file : std::filesystem::directory_iterator(device))
        if (file.path().extension() == ".json") bytes += file.file_size();
    if (bytes > most) throw Error(Text::format("a start has to read {0} KB", bytes / 1000));
}

// All devices are one player's from the beginning, so nobody has to connect them.
void DeviceLives::liveThrough(const Life& life, const std::filesystem::path& folder) const {
    auto content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    std::filesystem::create_directories(folder / "server/players");
    JSONClass player;
    for (auto* device : devices) player["devices"].asArray().add(device);
    Files::replace(folder / "server/players/1.json", player.toString());
    LocalServer server(arguments_.ownServer, {"--data", folder / "server", "--content", content}, "", false);
    std::string story;
    std::map<std::string, Possessions> before;
    for (auto& visit : life) {
        if (visit.movesCalendar)
            Files::replace(folder / "server/parameters.json",
                           R"({"singlePlayerEventsCalendar": {"zeroDay": "2024-01-08 00:00:00"}})");
        // Written before the start, so that the server's time is the one that visit() gives the
        // game as its clock.
        Files::replace(folder / "server/now.txt", toText(visit.time));
        story += toText(visit.time, "yyyy-MM-dd HH:mm ") + visit.device + visit.plan.text() +
                 (visit.movesCalendar ? ", the calendar has moved" : "");
        this->visit(visit, folder, server.address());
        Possessions now(folder / visit.device, notesOf(folder));
        // Compared with what this device had after its own last visit, or with nothing at its
        // first.
        story += now.differences(std::exchange(before[visit.device], now)) + "\n";
        // Written after each visit, so the story so far is there when a later one throws.
        Files::replace(folder / "story.txt", story);
        checkSize(folder / visit.device);
    }
}

void DeviceLives::visit(const Visit& visit, const std::filesystem::path& folder,
                        const std::string& server) const {
    auto device = folder / visit.device;
    // Only a new folder gets an id; later visits keep the one that is there.
    if (std::filesystem::create_directories(device)) Files::replace(device / "device_id", visit.device);
    auto options =
        Text::split("--headless --no-lessons --step 0.05 --seed " + Text::toText(visit.plan.number + 1) +
                        " --server " + server + " --latency " + visit.plan.network.latency,
                    " ");
    // These are added after the split at spaces, as the time has a space in it and the path may
    // have one.
    options.insert(options.end(), {"--data", device, "--clock", toText(visit.time, "yyyy-MM-dd HH:mm")});
    if (!visit.plan.number) options.insert(options.end(), {"--won", Text::toText(DeviceVisit::firstLevels)});
    auto plan = visit.plan;
    plan.notes = folder;
    // A mark from an earlier kill would excuse a start that ended by itself, so it has to go
    // first.
    std::filesystem::remove(folder / DeviceVisit::killedFile);
    auto find = start<DeviceVisit>(options, plan);
    if (!find && !std::filesystem::exists(folder / DeviceVisit::killedFile))
        find = "the game ended by itself";
    if (find && !find->empty()) throw Error(toText(visit.time) + " on " + device.string() + ": " + *find);
}

}
