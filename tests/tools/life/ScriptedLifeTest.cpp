// A player with several devices lives through full disks, power cuts, wrong clocks and a bad game server, and after each
// round the books are checked. Each round is another one:
//
//   build/test_tools_life --rounds 1000 [--seed 7]
//
// A session is a run of the game that earns, spends and may end anywhere. What it does is written down before it is done,
// and how much of that is on the disk; so afterwards all that is known to be saved must be there, and of the rest a first
// part. Then both devices meet an honest server, and must come to the same. Now and then somebody else logs in on one of them,
// plays and pays, and has his own when he comes back.
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/WaitFor.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/Processes.h"
#include "tests/tools/life/Session.h"

namespace game {

class ScriptedLifeTest : public testing::Test {
protected:
    struct Device {
        std::string name;
        std::filesystem::path folder;
        Books books; // after the last round
        const char* account = PlayedGame::firstAccount;
        bool isReplaced = false;
    };
    struct Run {
        Device* device;
        Diary& diary;
    };
    using BooksOfDevices = std::map<Device*, Books>;

    // Friends whose letters bring gold.
    ScriptedLifeTest() {
        std::vector<std::string> friends;
        for (int i = 1; i < PlayedGame::letters; i++) // and Greta
            friends.push_back("\"friend" + std::to_string(i) +
                              R"(": {"name": "Friend", "level": 9, "firstLetter": "send_life"})");
        std::filesystem::create_directories(root / "server");
        Files::replace(root / "server" / "friends.json", "{" + Text::join(friends, ", ") + "}");
        Files::replace(root / "server" / "letters.json",
                       R"({"send_life": {"brings": {"life": null, "gold": )" +
                           std::to_string(PlayedGame::goldOfLetter) + "}}}");
    }
    ~ScriptedLifeTest() override {
        server.reset();
        if (HasFailure())
            std::printf(
                "Kept: the devices and the server as they are now, in %s, and before they met, in %s\n",
                root.c_str(), before.c_str());
        else
            for (auto& folder : {root, before}) std::filesystem::remove_all(folder);
    }

    void live(int round) {
        server.emplace(root / "server");
        story.clear();
        time += 3600;
        std::vector<Run> runs;
        for (Device* device : {&phone, &tablet}) prepare(*device);
        for (int i = random.range(1, 5); i > 0; i--) {
            runs.push_back(playSession(random.range(0, 2) ? phone : tablet));
            if (random.range(0, 6) == 0) receive(random.range(0, 2) ? phone : tablet);
        }
        bool hasGuest = random.range(0, 4) == 0;
        if (hasGuest) runs.push_back(playSession(guest, "stranger /mobile/modifications"));
        server->setFault("");
        keep();
        BooksOfDevices now = hasGuest ? meet({&phone, &tablet, &guest, &phone, &tablet})
                                      : meet({&phone, &tablet, &phone, &tablet});
        if (hasGuest) checkGuest(now);
        EXPECT_EQ(server->complaints(), "");
        EXPECT_EQ(now[&phone].possessions, now[&tablet].possessions);
        EXPECT_EQ(now[&phone].amounts(), now[&tablet].amounts());
        EXPECT_EQ(now[&phone].marks, now[&tablet].marks);
        for (auto& [device, books] :
             now) { // a new device gives up what it had when the player's progress comes
            bool hasAll = std::ranges::includes(device->books.missingSales, books.missingSales);
            EXPECT_TRUE(hasAll || round == 1 || device->isReplaced)
                << device->name << " has paid for what the player doesn't have";
        }
        EXPECT_TRUE(isExplained(now, runs, 0, phone.books.known()))
            << "nothing explains what the devices have";
        for (auto& [device, books] : now) device->books = books;
        for (Run& run : runs) munmap(&run.diary, sizeof(Diary));
        if (HasFailure()) FAIL() << "round " << round << " of --seed " << Endurance::seed << "\n" << story;
    }

    // For who looks for the cause of a failure.
    void keep() const {
        std::error_code error; // the server may still be at work
        std::filesystem::remove_all(before);
        std::filesystem::copy(root, before, std::filesystem::copy_options::recursive, error);
    }

    // A device may be a new one, or get an older copy of its folder. The server knows all that it had.
    void prepare(Device& device) {
        auto backup = device.folder.string() + "-backup";
        auto copy = [](const std::filesystem::path& from, const std::filesystem::path& to) {
            std::filesystem::remove_all(to);
            std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
        };
        int chance = random.range(0, 20);
        device.isReplaced = chance == 0 || (chance == 1 && std::filesystem::exists(backup));
        if (chance == 0) {
            std::filesystem::remove_all(device.folder);
            tell(device, "a new one");
        } else if (device.isReplaced) {
            copy(backup, device.folder);
            tell(device, "an older copy is put back");
        } else if (chance < 5 && std::filesystem::exists(device.folder)) {
            copy(device.folder, backup);
        }
    }

    // Somebody else logs in, plays, and finds all of it at the next log-in. Then the player is back.
    void receive(Device& host) {
        server->setFault("");
        auto logIn = [&] {
            EXPECT_EQ(runInProcess([&] { PlayedGame(host.folder, server->url(), time).waitForLogIn(); }),
                      End::Normal);
        };
        if (host.isReplaced || host.books.possessions.empty())
            logIn(); // what no server knows would become Bob's
        bob.folder = host.folder;
        Run run{&bob, shared<Diary>()};
        int calls = random.range(0, 300), deeds = random.range(1, 8), ownSeed = random.range(0, 1'000'000);
        End end = runInProcess([&] {
            PlayedGame game(bob.folder, server->url(), time, bob.account);
            game.waitForLogIn();
            FaultyDisk::watch(bob.folder);
            FaultyDisk::callsLeft = calls;
            FaultyDisk::then = FaultyDisk::Fault::Kill;
            Random chance{uint64_t(ownSeed)};
            Session(game, run.diary, chance).play(deeds);
        });
        EXPECT_NE(end, End::ChecksFailed);
        tell(bob, Text::format("{0} of {1} deeds on the {2} are certain; disk killed after {3} calls",
                               int(run.diary.saved), int(run.diary.begun), host.name, calls));
        tellDeeds(run.diary);
        BooksOfDevices now = meet({&bob});
        EXPECT_TRUE(now[&bob].missingSales.empty()) << "Bob has paid for what he doesn't have";
        EXPECT_TRUE(isExplained(now, {run}, 0, bob.books.known())) << "nothing explains what Bob has";
        bob.books = now[&bob];
        munmap(&run.diary, sizeof(Diary));
        logIn();
    }

    // The player's third device, for one round. The server gives it gold of another player, which must stay there.
    void checkGuest(BooksOfDevices& now) {
        Books books = now.extract(&guest).mapped();
        std::filesystem::remove_all(guest.folder);
        EXPECT_EQ(books.possessions, now[&phone].possessions);
        constexpr int gold = 300'000;
        int more = books.gold - now[&phone].gold;
        EXPECT_TRUE(more == 0 || more == gold) << more;
    }

    Run playSession(Device& device, std::string serverFault = {}) {
        using Fault = FaultyDisk::Fault;
        static constexpr std::array serverFaults{
            "",       "",      "",      "late",  "twice",        "lost",   "cut",
            "broken", "empty", "types", "error", "unauthorised", "silence"};
        static constexpr std::array paths{"", "", " /mobile/auth", " /mobile/modifications"};
        static constexpr std::array diskFaults{Fault::None, Fault::None, Fault::Full,
                                               Fault::Kill, Fault::Kill, Fault::PowerCut};
        auto oneOf = [this](auto& list) { return list[size_t(random.range(0, int(list.size())))]; };

        Run run{&device, shared<Diary>()};
        if (serverFault.empty()) serverFault = oneOf(serverFaults);
        if (device.isReplaced && serverFault == "empty")
            serverFault = ""; // only the server knows what is lacking
        if (!serverFault.empty() && serverFault.find(' ') == serverFault.npos) serverFault += oneOf(paths);
        Fault disk = oneOf(diskFaults);
        int calls = random.range(0, 150), deeds = random.range(1, 8), ownSeed = random.range(0, 1'000'000);
        int clock = time + (random.range(0, 4) ? 0 : random.range(-90'000, 90'000));
        std::string url = random.range(0, 4) ? server->url() : "";
        server->setFault(serverFault);
        End end = runInProcess([&] {
            FaultyDisk::watch(run.device->folder);
            FaultyDisk::callsLeft = calls;
            if (disk != Fault::Full) FaultyDisk::then = disk; // without any room there is no game at first
            Random chance{uint64_t(ownSeed)};
            PlayedGame game(run.device->folder, url, clock);
            FaultyDisk::then = disk;
            Session session(game, run.diary, chance);
            session.play(deeds);
            if (disk != Fault::Full || chance.range(0, 2)) return;
            FaultyDisk::then = Fault::None;
            session.play(2);
        });
        EXPECT_NE(end, End::ChecksFailed);
        static constexpr std::array diskNames{"good", "full", "read-only", "killed", "without power"};
        tell(*run.device,
             Text::format(
                 "{0} of {1} deeds are certain; server {2}, {3}; disk {4} after {5} calls; clock {6}; {7}",
                 int(run.diary.saved), int(run.diary.begun), url.empty() ? "absent" : "there",
                 serverFault.empty() ? "honest" : serverFault, diskNames[size_t(disk)], calls, clock,
                 end == End::Killed ? "killed" : "ended"));
        tellDeeds(run.diary);
        return run;
    }

    // All devices come to an honest server, one after the other, until none has anything new.
    BooksOfDevices meet(const std::vector<Device*>& devices) {
        BooksOfDevices all;
        for (auto at = devices.begin(); at != devices.end(); ++at) {
            Device* device = *at;
            bool isLast = std::find(at + 1, devices.end(), device) == devices.end();
            auto file = root / "books";
            End end = runInProcess([&] {
                PlayedGame game(device->folder, server->url(), time, device->account);
                game.meetServer();
                int letters = game.takenLetters() + game.waitingLetters();
                // Another device may have taken some that this one hears of when they meet again.
                EXPECT_TRUE(letters == PlayedGame::letters || (!isLast && letters < PlayedGame::letters))
                    << letters;
                breakOffTalk(); // what came meanwhile waits for its end
                game.waitForPaidThings();
                game.expectPaidThingsStand();
                EXPECT_GE(game.count("life"), 0);
                EXPECT_LE(game.count("life"), 6);
                auto gifts = game.giftsOfStory();
                std::string text = Text::format("{0} {1} {2} {3} {4}", game.count("gold"), game.count("rum"),
                                                game.count(PlayedGame::tool),
                                                gifts.gold + game.goldOfPacks() +
                                                    game.takenLetters() * PlayedGame::goldOfLetter,
                                                gifts.tools);
                text += "\n" + Text::join(game.missingSales(), " ");
                EXPECT_TRUE(game.isSaved());
                std::set<std::string> marks = game.givenMarks();
                text += "\n" + Text::join(std::vector<std::string>(marks.begin(), marks.end()), "|");
                for (auto& line : game.possessions()) text += "\n" + line;
                Files::replace(file, text);
            });
            EXPECT_EQ(end, End::Normal) << device->name;
            auto lines = Text::split(Files::read(file).value_or(""), "\n");
            Books& books = all[device] = {};
            if (lines.empty()) continue;
            std::sscanf(lines[0].c_str(), "%d %d %d %d %d", &books.gold, &books.stars, &books.tools,
                        &books.givenGold, &books.givenTools);
            for (auto& sale : Text::split(lines.at(1), " "))
                if (!sale.empty()) books.missingSales.insert(sale);
            for (auto& mark : Text::split(lines.at(2), "|")) books.marks.insert(mark);
            books.givenTools += books.marks.contains(PlayedGame::firstTool); // a talk may lead into a level
            books.possessions = {lines.begin() + 3, lines.end()};
            auto describe = [](const Books& one) {
                return Text::format("{0} gold ({1} of the story), {2} stars, {3} tools ({4})", one.gold,
                                    one.givenGold, one.stars, one.tools, one.givenTools);
            };
            tell(*device, "has " + describe(books) + "; had " + describe(device->books));
        }
        return all;
    }

    // Of each session all that is certain counts, and some first part of the rest. What a new device did before the player's
    // progress came to it is joined.
    static bool isExplained(const BooksOfDevices& now, const std::vector<Run>& runs, size_t next,
                            const Books& before) {
        if (next == runs.size())
            return std::ranges::all_of(
                now, [&](auto& one) { return isExplained(one.second, *one.first, before); });
        Diary& diary = runs[next].diary;
        for (int joined = 0;; joined++) {
            Books deeds = before;
            for (int i = 0; i < joined; i++) deeds.join(diary.deeds[size_t(i)]);
            for (int count = joined; count <= diary.begun; count++) {
                if (count >= diary.saved && isExplained(now, runs, next + 1, deeds)) return true;
                if (count < diary.begun) deeds.add(diary.deeds[size_t(count)]);
            }
            bool isNew = runs[next].device->isReplaced || runs[next].device->books.possessions.empty();
            if (joined == diary.begun || !isNew) return false;
        }
    }

    static bool isExplained(const Books& now, const Device& device, const Books& deeds) {
        std::set<std::string> expected = device.books.possessions;
        expected.insert(deeds.possessions.begin(), deeds.possessions.end());
        if (!std::ranges::includes(now.possessions, expected)) return false;
        for (auto& one : now.possessions) // a look may come with a task
            if (!expected.contains(one) && !one.starts_with("look")) return false;
        int givenGold = now.givenGold - device.books.givenGold,
            givenTools = now.givenTools - device.books.givenTools;
        return isBalanced(now.gold - device.books.gold - deeds.gold - givenGold, device.books.gold,
                          deeds.spentGold, 0, deeds.mostGold) &&
               isBalanced(now.stars - device.books.stars - deeds.stars, device.books.stars, deeds.spentStars,
                          deeds.leastStars, deeds.mostStars) &&
               isBalanced(now.tools - device.books.tools - deeds.tools - givenTools, device.books.tools,
                          deeds.spentTools, 0, deeds.mostTools);
    }
    // What the devices spent together beyond what there was is forgiven.
    static bool isBalanced(int difference, int before, int spent, int leastJoined, int mostJoined) {
        return difference >= leastJoined && difference <= std::max(0, spent - before) + mostJoined;
    }

    void tellDeeds(const Diary& diary) {
        for (int i = 0; i < diary.begun; i++) {
            auto& deed = diary.deeds[size_t(i)];
            story += Text::format("    {0}: gold {1}, stars {2}, tools {3}\n", deed.possession, deed.gold,
                                  deed.stars, deed.tools);
        }
    }

    void tell(const Device& device, const std::string& text) { story += device.name + ": " + text + "\n"; }

    std::optional<ServerProgram> server;
    Random random{Endurance::seed};
    const std::filesystem::path root = testing::TempDir() + "life-" + std::to_string(getpid()),
                                before = root.string() + "-before"; // the last meeting
    const Books firstBooks{.gold = PlayedGame::firstGold};
    Device phone{"phone", root / "phone", firstBooks}, tablet{"tablet", root / "tablet", firstBooks},
        guest{"guest", root / "guest", firstBooks}, bob{"Bob", {}, firstBooks, "bob"};
    int time = 0;      // seconds since the life began
    std::string story; // of the present round
};

TEST_F(ScriptedLifeTest, theBooksAreRightWhateverHappens) {
    std::printf("--seed %llu\n", static_cast<unsigned long long>(Endurance::seed));
    for (int round = 1; round <= Endurance::rounds && !HasFailure(); round++) {
        live(round);
        if (round % 10 == 0) std::printf("round %d\n", round);
    }
}

}
