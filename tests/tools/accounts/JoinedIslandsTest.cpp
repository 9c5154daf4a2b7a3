// A player's progress and an account's become one, over the real game server. PAIRS=1000 tries more of them, SEED=7 others.
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "engine/base/Files.h"
#include "tests/support/ChanceSeed.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/ServerProgram.h"
#include "tests/tools/accounts/IslandOfTest.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Keeps a tally in Books beside what is played on folders that stand for devices, and compares the
// two after everything has gone through a real server. A device runs only while its IslandOfTest
// is in scope; its folder stays, so the next island on the same folder goes on from what was
// stored there. The usual path is to log in, play or buy, log in again so that it is sent, and
// then open the devices one after another with expect. Each such visit can itself tell the server
// something, so the order of the devices is part of what is tested.
class JoinedIslandsTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // A text that isn't a number counts as 0, and then no pair is tried.
    static int pairs() {
        const char* number = std::getenv("PAIRS");
        return number ? std::atoi(number) : 12;
    }
    // Each has a server of its own, so that it stays fast.
    std::unique_ptr<ServerProgram> newServer(int pair) {
        // The number becomes part of the folder's name: newServer(0) keeps its data in "server0",
        // which the tests that delete a player's file rely on. A number that wasn't used yet in a
        // test gives a server that knows nobody.
        return std::make_unique<ServerProgram>(folder / ("server" + std::to_string(pair)));
    }
    // In a process of its own, which is killed at some moment.
    void logInAndBeKilled(const std::string& url, const std::string& account, int calls) {
        // The fault is set within the child, so the disk of the test itself keeps working. The
        // island is built before the watch begins, so that the calls are counted from the login on
        // and not from the opening.
        runInProcess([&] {
            IslandOfTest device(tablet, url, account);
            FaultyDisk::watch(tablet);
            FaultyDisk::then = FaultyDisk::Fault::Kill;
            FaultyDisk::callsLeft = calls;
            device.session()->login(false);
            // With a large number of calls the login may need fewer of them; then the loop ends by
            // itself and the process isn't killed on the way.
            for (int i = 0; i < 2000; i++) device.frame();
        });
    }
    // Until it has worked, and all is sent.
    void logIn(IslandOfTest& device) {
        // The login alone isn't enough: a sync that it has set off may still run, and only after
        // that is the rest sent. Tests that close the island next count on nothing being left
        // behind.
        device.logIn();
        device.until([&] { return !device.manager->isServerSyncInProgress(); });
        device.send();
    }
    // Opens the device anew, so that what is compared has been through its folder as well as the
    // server. The additional fetch brings in what is on the server after the device has sent its
    // own.
    void expect(const std::filesystem::path& device, const std::string& url, const std::string& account,
                const Books& books) {
        IslandOfTest island(device, url, account);
        logIn(island);
        island.fetch();
        island.expect(books);
    }
    // The target goes first, as a recursive copy stops with an error at a file that exists, and
    // files that only the target has would otherwise remain.
    void copy(const std::filesystem::path& from, const std::filesystem::path& to) {
        std::filesystem::remove_all(to);
        std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
    }

    // The process id keeps runs at the same time apart. This has to stand before the other paths,
    // since members are initialised in the order of their declaration.
    const std::filesystem::path folder = testing::TempDir() + "joined-" + std::to_string(getpid());
    const std::filesystem::path phone = folder / "phone", tablet = folder / "tablet", old = folder / "old";
};

TEST_F(JoinedIslandsTest, nothingIsLostAndNoGoldIsMade) {
    uint64_t seed = chanceSeed();
    for (int pair = 0; pair < pairs() && !HasFailure(); pair++) {
        SCOPED_TRACE("seed " + std::to_string(seed) + " pair " + std::to_string(pair));
        // Each pair has a chance of its own that doesn't depend on the pairs before it: seed 7 and
        // pair 3 give 70003. Up to 10,000 pairs no two seeds share a number.
        Random random(seed * 10'000 + uint64_t(pair));
        for (auto& path : {phone, tablet, old}) std::filesystem::remove_all(path);
        auto server = newServer(pair);
        std::string url = server->url();
        Books account, guest;
        {
            // The account's share is played and sent completely before the tablet comes into it.
            IslandOfTest island(phone, url, "ann");
            logIn(island);
            island.play(account, random, random.range(0, 40));
            logIn(island);
        }
        {
            IslandOfTest island(tablet, url, "");
            island.play(guest, random, random.range(0, 20));
            // Two times in three the server has heard of the first half of this progress before
            // the join. What is played after that isn't followed by a login, so the join also
            // meets changes that are still unsent.
            if (random.range(0, 3)) logIn(island);
            island.play(guest, random, random.range(0, 20));
        }
        // The tablet as it was before it joined the account; it is put back at the end.
        copy(tablet, old);
        // Up to two logins that break off, each after at most 59 calls, so the next one finds the
        // join at whatever point the last one left it.
        for (int i = random.range(0, 3); i > 0; i--) logInAndBeKilled(url, "ann", random.range(0, 60));
        const char* faults[] = {"", "error", "cut", "lost", "twice", "broken"};
        // The upper end of the range is exclusive, otherwise the index could fall behind the last
        // fault.
        server->setFault(faults[random.range(0, int(std::size(faults)))]);
        {
            IslandOfTest island(tablet, url, "ann");
            island.session()->login(false);
            // Anything from no frame to 599, so the island may close before the login is through,
            // while it runs or long after it.
            for (int i = random.range(0, 600); i > 0; i--) island.frame(0.01);
            server->setFault("");
        }
        Books both = Books::joined(account, guest);
        // The tablet comes first, as it has the guest's progress to bring. It comes again after
        // the phone to show that the phone's visit has added nothing.
        for (auto& device : {tablet, phone, tablet}) expect(device, url, "ann", both);
        // The old tablet brings progress that the account already contains, as a restored backup
        // would. It must not be added a second time, whichever way the device is opened.
        copy(old, tablet);
        expect(tablet, url, random.range(0, 2) ? "ann" : "", both);
        EXPECT_EQ(server->complaints(), "");
    }
}

// One tablet changes between two accounts, and each has its own Books. What is played while logged
// out is booked to the account that was logged in last, so the next login of the other one must
// not get it.
TEST_F(JoinedIslandsTest, twoAccountsOnOneDeviceNeverMix) {
    uint64_t seed = chanceSeed();
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    auto server = newServer(0);
    std::string url = server->url();
    std::map<std::string, Books> accounts{{"ann", {}}, {"bob", {}}};
    for (int round = 0; round < 12 && !HasFailure(); round++) {
        std::string account = random.range(0, 2) ? "ann" : "bob";
        SCOPED_TRACE(std::to_string(round) + " " + account);
        if (random.range(0, 2)) logInAndBeKilled(url, account, random.range(0, 60));
        {
            IslandOfTest island(tablet, url, account);
            logIn(island);
            // Checked before anything new is played, so it covers what an earlier round left
            // unsent and what a killed login did just before.
            island.expect(accounts[account]);
            island.play(accounts[account], random, 8);
        }
        if (random.range(0, 2)) { // logged out, and not all is sent
            IslandOfTest island(tablet, random.range(0, 2) ? url : "", "");
            island.play(accounts[account], random, 8);
        }
        // Rounds 1, 5 and 9 keep the tablet, rounds 3, 7 and 11 put it back. The game then goes on
        // from a folder that is two rounds old and knows nothing of what came between.
        if (round % 4 == 1) copy(tablet, old);
        if (round % 4 == 3) {
            expect(tablet, url, account, accounts[account]); // what wasn't sent would be gone
            copy(old, tablet);
        }
    }
    // The phone hasn't been used until here, so its first account shows purely what the server
    // has. Then it too has to change to the other one.
    for (auto& [account, books] : accounts) expect(phone, url, account, books);
    EXPECT_EQ(server->complaints(), "");
}

// The phone carries the same Books from server to server, and they grow by 20 steps at each. The
// first login has to tell the new server what was played before, the second one what has just been
// added.
TEST_F(JoinedIslandsTest, aNewServerIsToldAll) {
    Random random(chanceSeed());
    Books books;
    for (int i = 0; i < 3; i++) {
        SCOPED_TRACE(i);
        auto server = newServer(i);
        {
            IslandOfTest island(phone, server->url(), "ann");
            logIn(island);
            island.play(books, random, 20);
            logIn(island);
        }
        // The second server isn't looked at, so the phone goes on to the third without a check or
        // another device in between.
        if (i == 1) continue;
        // An empty tablet can show only what the phone has told this server.
        std::filesystem::remove_all(tablet);
        for (auto& device : {tablet, phone}) expect(device, server->url(), "ann", books);
        EXPECT_EQ(server->complaints(), "");
    }
}

// The tablet is brought up to date before the player's file is deleted, so afterwards both devices
// hold the whole progress and either could tell it. It may count once only. The second round does
// the same with a player who has already been told anew once.
TEST_F(JoinedIslandsTest, aServerThatHasLostThePlayersChangesIsToldThemAnewAndNothingCountsTwice) {
    Random random(chanceSeed());
    Books books;
    auto server = newServer(0);
    for (int i = 0; i < 2; i++) {
        SCOPED_TRACE(i);
        {
            IslandOfTest island(phone, server->url(), "ann");
            logIn(island);
            island.play(books, random, 20);
            logIn(island);
        }
        expect(tablet, server->url(), "ann", books);
        // The assertion makes sure that there was a file to lose; without it the test could pass
        // though nothing had been deleted.
        ASSERT_TRUE(std::filesystem::remove(folder / "server0/players/1.txt"));
        for (auto& device : {tablet, phone, tablet}) expect(device, server->url(), "ann", books);
    }
}

// In several calls, of which none has arrived when the game ends, or the first, or all. The other device comes next.
TEST_F(JoinedIslandsTest, aServerThatIsToldAllAnewIsToldOnceWheneverTheGameEnds) {
    auto server = newServer(0);
    Books books;
    {
        IslandOfTest island(phone, server->url(), "ann");
        auto changes = LvlUserData::createLvlStateModification(1, LvlUserData::LVL_STATE_COMPLETED);
        changes.push_back(island.more("gold", 100));
        // These make the progress too large for one call, so that the game can end between the
        // first and the last.
        for (int i = 0; i < 600; i++) changes.push_back(island.pref(Text::toText(i).c_str(), "x"));
        island.manager->applyUDModifications(changes);
        books.levels = {1};
        books.earned = 100;
        island.buy(books, 300);
        logIn(island);
    }
    // From here the tablet holds the same progress as the phone, and can complete what the phone
    // only began to tell.
    expect(tablet, server->url(), "ann", books);
    // All has to be the last one in the loop, since it changes the books. A failure shows the
    // number: 0 is First, 1 is None, 2 is All.
    enum { First, None, All };
    for (int told : {First, None, All}) {
        SCOPED_TRACE(told);
        ASSERT_TRUE(std::filesystem::remove(folder / "server0/players/1.txt"));
        {
            IslandOfTest island(phone, server->url(), "ann");
            auto& manager = *island.manager;
            // For None the sending is held before the login begins, so not even the first call
            // leaves. The lock is declared after the island and therefore goes before it.
            Lock silence = told == None ? manager.holdSending() : Lock();
            std::string before = manager.player();
            island.session()->login(false);
            // Another player than before means that the login has come through and the loss was
            // noticed; only from then on is there something to tell anew.
            island.until([&] { return manager.player() != before; });
            if (told != None)
                island.until([&] {
                    // Both are needed: a call has to be on its way, and in a session that is open.
                    return manager.isSending() &&
                           island.session()->currentSessionState() == SessionState::Opened;
                });
            if (told == First) {
                // Taken while the first call runs, this lets that call finish but no second one
                // follow.
                silence = manager.holdSending(); // after this call
                island.until([&] { return !manager.isSending(); });
            }
            if (told == All) logIn(island); // once more, in the middle
            EXPECT_EQ(manager.isAllSent(), told == All);
        }
        expect(tablet, server->url(), "ann", books);
        if (told == All) { // the phone has no say in what comes then
            IslandOfTest island(tablet, server->url(), "ann");
            // The tablet spends 50 of the 400 after all was told. If the phone told its older
            // state once more the 50 would come back, so both are expected to have 350.
            books.pay(50);
            island.manager->applyUDModifications({island.more("gold", -50)});
            logIn(island);
        }
        for (auto& device : {phone, tablet}) expect(device, server->url(), "ann", books);
    }
}

// By the time that it is closed the other device may have told all.
TEST_F(JoinedIslandsTest, aServerThatHasNothingIsToldAllThoughAWindowIsOpen) {
    // Refuses both questions, as the game does while a window is open that must not be disturbed.
    struct OpenWindow : IServerSyncAllowanceContainer {
        bool isServerSyncAllowed() const override { return false; }
        bool isParametersUpdateAllowed() const override { return false; }
    };
    auto server = newServer(0);
    Books books;
    {
        IslandOfTest island(phone, server->url(), "ann");
        island.buy(books, 300);
        logIn(island);
    }
    ASSERT_TRUE(std::filesystem::remove(folder / "server0/players/1.txt"));
    {
        IslandOfTest island(phone, server->url(), "ann");
        ComponentProvider::registerComponent<IServerSyncAllowanceContainer>(std::make_shared<OpenWindow>());
        // This has to come to its end though the container refuses. The tablet below has never
        // been used, so whatever it shows was told to the server here.
        logIn(island);
    }
    expect(tablet, server->url(), "ann", books);
}

// Its first player has the number that the other one's first player had.
TEST_F(JoinedIslandsTest, noFurtherDeviceAddsWhatANewServerWasToldToItsOwn) {
    Random random(chanceSeed());
    Books books;
    for (int i = 0; i < 2; i++) {
        SCOPED_TRACE(i);
        auto server = newServer(i);
        if (!i) {
            IslandOfTest island(phone, server->url(), "ann");
            logIn(island);
            island.play(books, random, 20);
            logIn(island);
        }
        for (auto& device : {phone, tablet, phone, tablet}) expect(device, server->url(), "ann", books);
    }
}

// The tablet is the first to find it, and isn't as far as the phone.
TEST_F(JoinedIslandsTest, aServerThatHasForgottenAllTakesNoLevelFromADeviceThatIsFurther) {
    auto server = newServer(0), emptied = newServer(1);
    // Level 0 is only a visit. Any other level is won for 20 gold and sent before the island
    // closes.
    auto win = [&](const std::filesystem::path& device, const std::string& url, int level,
                   const std::string& account = "ann") {
        IslandOfTest island(device, url, account);
        logIn(island);
        if (!level) return;
        auto changes = LvlUserData::createLvlStateModification(level, LvlUserData::LVL_STATE_COMPLETED);
        changes.push_back(island.more("gold", 20));
        island.manager->applyUDModifications(changes);
        logIn(island);
    };
    // Bob has to be first on this server. Ann is the first on the emptied one and so meets a
    // number there that belonged to somebody else.
    win(folder / "another", server->url(), 1, "bob"); // whose number is ann's on the emptied one
    win(phone, server->url(), 1);
    win(tablet, server->url(), 0);
    win(phone, server->url(), 2);
    // The tablet knows one level and 20 gold, and that is what the emptied server hears first. The
    // phone then comes with two levels and 40 gold, which have to win and not be added up to 60.
    win(tablet, emptied->url(), 0);
    Books books;
    books.earned = 40;
    books.levels = {1, 2};
    for (auto& device : {phone, tablet}) expect(device, emptied->url(), "ann", books);
}

// Each player begins with a won level and 100 gold. "phone 500" buys so much there, "phone -50" spends, "copy" is one of the
// server's players, which are "lost" and come "back".
TEST_F(JoinedIslandsTest, nothingThatWasBoughtIsLostOrComesTwiceWhateverAServerLosesAndFindsAgain) {
    // The gold is what has to be there at the end on every device. In the fourth case it is 100 +
    // 500 - 600 + 200 = 200, although the copy that comes back knows of 600.
    struct {
        const char* steps;
        int gold;
    } cases[] = {
        {"phone 0, copy, lost, phone 500, back", 600},
        {"phone 0, copy, lost, phone -60, back", 40},
        {"phone 500, copy, lost, phone -300, back", 300},
        {"phone 500, copy, lost, phone -600, phone 200, back", 200},
        {"phone 500, copy, lost, phone 0, back, phone 0, lost, phone 0, back", 600},
        {"phone 0, tablet 0, phone 500, lost, tablet 0, phone 0", 600},
        {"phone 0, tablet 0, phone 500, lost, phone 0, tablet 0", 600},
        {"phone 500, tablet 0, phone -300, lost, tablet 0, phone 0", 400}, // the larger of what was earned
        {"phone 500, tablet -300, phone 200, copy, phone 200, lost, tablet 0, phone 0, back", 700},
        {"phone 0, tablet 0, copy, lost, tablet 200, phone 500, back", 800},
        {"phone 0, tablet 0, phone 500, lost, tablet 200, lost", 800}, // as who puts back a copy does
    };
    std::filesystem::create_directories(folder / "nobody");
    ServerProgram server(folder / "server");
    const std::filesystem::path players = folder / "server" / "players";
    for (auto& one : cases) {
        SCOPED_TRACE(one.steps);
        for (auto& path : {phone, tablet, folder / "new"}) std::filesystem::remove_all(path);
        // The leading "lost" empties the server, which runs through all cases, and the last two
        // visits let both devices meet whatever the steps have left.
        for (auto& step : Text::split("lost, " + std::string(one.steps) + ", phone 0, tablet 0", ", ")) {
            auto words = Text::split(step, " ");
            if (step == "copy") {
                copy(players, old);
            } else if (step == "back") {
                copy(old, players);
            } else if (step == "lost") {
                // An empty folder takes the place of the players, so that the folder itself is
                // still there for the running server.
                copy(folder / "nobody", players);
            } else {
                // The first word is the device's folder and the second has to be a number, since
                // it is read without a check. 0 is a visit without buying or spending.
                IslandOfTest island(folder / words[0], server.url(), "ann");
                logIn(island);
                int gold = *Text::parse<int>(words[1]);
                Books books;
                if (gold > 0) island.buy(books, gold);
                if (gold < 0) island.manager->applyUDModifications({island.more("gold", gold)});
                // Asked after the login, so a device that has got the level from the server
                // doesn't win it again. The 100 gold thus come only where the level is still
                // missing.
                if (!island.models->getModel<LvlModel>("1")->lvlUD()->isComplete()) {
                    auto changes =
                        LvlUserData::createLvlStateModification(1, LvlUserData::LVL_STATE_COMPLETED);
                    changes.push_back(island.more("gold", 100));
                    island.manager->applyUDModifications(changes);
                }
                logIn(island);
            }
        }
        // "new" was deleted at the start of the case and is opened here for the first time, so it
        // shows what the server alone knows.
        for (auto& device : {phone, tablet, folder / "new"}) {
            IslandOfTest island(device, server.url(), "ann");
            logIn(island);
            island.fetch();
            EXPECT_EQ(island.count("gold"), one.gold) << device;
        }
    }
    EXPECT_EQ(server.complaints(), "");
}

// 500 with 300 bought and 400 with 200 bought.
TEST_F(JoinedIslandsTest, boughtGoldAddsUpAndEarnedGoldDoesnt) {
    auto server = newServer(0);
    for (auto& [device, earned, bought] : {std::tuple(phone, 200, 300), {tablet, 200, 200}}) {
        IslandOfTest island(device, server->url(), device == phone ? "ann" : "");
        // Only buy needs these; what is expected is written out below.
        Books books;
        auto changes = LvlUserData::createLvlStateModification(1, LvlUserData::LVL_STATE_COMPLETED);
        changes.push_back(island.more("gold", earned));
        island.manager->applyUDModifications(changes);
        island.buy(books, bought);
        logIn(island);
    }
    // Both have won the same level, so its 200 count once, while 300 and 200 bought make 500:
    // together 700 and not 900.
    Books both;
    both.earned = 200;
    both.bought = 500;
    both.levels = {1};
    expect(tablet, server->url(), "ann", both);
}

}
