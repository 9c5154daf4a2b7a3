// A player with two devices wins levels for two tournaments at once, with a game server that does anything, and the game is
// killed somewhere between the last move of a level and the landing of a reward. Each point and each prize counts once:
//
//   build/test_tools_life --gtest_filter='TournamentPoints*' --kills 200
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/libs/Web.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/AttemptTournamentController.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"
#include "tools/runs/BotPlayer.h"
#include "ui/popups/IPopupManager.h"

#include <signal.h>

namespace game {

// Plays a phone and a tablet of one player against a server program, kills the game again and
// again around the win of a level, and compares the server's scores with the levels found won on
// the disk. live() prepares the player, calls playUntilKilled() for each kill, lets both devices
// meet an honest server and ends with takePrizes(). Every game runs in its own process, so what it
// has to hand back goes through the shared level and goods. The test's process keeps the clock,
// the server, the random numbers and the story.
class TournamentPointsTest : public testing::Test {
protected:
    using States = BaseTournamentController::States;

    void live(int kills);
    bool playUntilKilled();
    void meet(const std::string& device); // an honest server
    void takePrizes();

    // The game and the server go by the same clock.
    void setClock(const char* time) {
        now = *parseDateTime(time, "yyyy-MM-dd HH:mm");
        std::filesystem::create_directories(root / "server");
        Files::replace(root / "server/now.txt", time);
    }
    // In a process of its own.
    template<class Deed> End play(const std::string& device, Deed deed) {
        // The server has to be running before this, as its address is read here. The clock is set
        // inside the new process, because setClock() changes only the test's own now and the
        // server's file.
        return runInProcess([&] {
            PlayedGame game(root / device, server->url());
            DateTimeProvider::setUtcNow(now);
            leaveParcelsAlone();
            breakOffTalk();
            deed(game);
        });
    }
    // Gives null until the manager is there and inited, so callers test the result before they use
    // it.
    static Ref<BaseTournamentController> tournament(const char* eventId) {
        auto manager = D::i<ITournamentsManager>();
        return manager && manager->isInited() ? manager->getCurrentTournamentByEventID(eventId) : nullptr;
    }
    static Ref<AttemptTournamentController> surfCup() {
        return tournament("1").as<AttemptTournamentController>();
    }
    static Ref<BaseTournamentController> scoopCup() { return tournament("3"); }

    // False when it doesn't come in so many frames.
    template<class Test> static bool until(PlayedGame& game, Test test, int frames = 20'000) {
        for (int i = 0; i < frames && !test(); ++i) {
            game.frameWithServer();
            breakOffTalk();
            if (i % 1000 == 999 && D::i<ITournamentsManager>()) D::i<ITournamentsManager>()->tryUpdateState();
        }
        return test();
    }
    void winLevel(PlayedGame& game, const std::function<void()>& afterFrame) {
        for (int i = 0; i < 4000 && !S::di<FMInGameCycleController>(); ++i) {
            // The island may open anew meanwhile, when another device's progress comes.
            if (i % 400 == 0) D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
            game.engine.frames(1, 1 / 30.0);
        }
        auto session = S::di<FMInGameCycleController>();
        ASSERT_TRUE(session) << Scenes::activeName() << " is open";
        for (int i = 0; i < 1000 && !session->isUserInterventionAwaiting(); ++i) {
            if (i % 20 == 0) goOn();
            game.engine.frames(1, 1 / 30.0);
        }
        // Written to shared memory before the win, because the process may be killed at any moment
        // after it and the test still has to know which level to look up.
        level = session->currentLvl()->id;
        session->win(); // with its show
        // 3000 frames of 1/30 make 100 seconds for the show and the way back to the island.
        // afterFrame runs after each of them, which is where playUntilKilled() counts down to its
        // kill.
        for (int i = 0; i < 3000 && !game.island.isThere(); ++i) {
            game.engine.frames(1, 1 / 30.0);
            Web::wait(1 / 30.0); // the game's clock doesn't run ahead of an answer
            if (i % 20 == 0) goOn();
            afterFrame();
        }
    }
    static void goOn() { // in the popup that is open
        auto popup = D::i<IPopupManager>()->activePopup();
        auto close = popup ? Scenes::findByName("CloseButton") : nullptr;
        // A popup without a CloseButton would hold up the way to the island, so the bot is asked
        // which node leads on.
        if (popup && !close) close = BotPlayer::wayOn(*popup);
        if (close) Input::simulate().tap(close);
    }
    // What the board and the prize's window do.
    static void takeRewards() {
        // The manager isn't checked here, so this may be called only once a tournament has been
        // seen.
        for (auto& one : D::i<ITournamentsManager>()->tournamentControllers()) {
            auto withChests = one.as<TournamentControllerWithSubTargets>();
            if (withChests) withChests->getCurrentTargetReward();
            one->getCurrentReward();
        }
    }
    // Reads the file on the disk and not a running game, so it also works after a kill. A missing
    // file counts as an empty object.
    bool isWon(const std::string& device, int level) const {
        auto progress = JSONNode::parse(Files::read(root / device / "ud.json").value_or("{}"));
        return progress["lvls"][std::to_string(level)]["state"].asInt() == LvlUserData::LVL_STATE_COMPLETED;
    }
    int scoreOnServer(const std::string& kind) const {
        int score = 0;
        std::error_code none;
        // With the error code a missing folder gives an empty loop and a score of 0, not an
        // exception.
        for (auto& file : std::filesystem::directory_iterator(root / "server/tournaments", none)) {
            // The dot belongs to the comparison: without it, kind "1" would also take in files
            // that begin with "10.".
            if (!file.path().filename().string().starts_with(kind + ".")) continue;
            for (auto& group : JSONNode::parse(Files::read(file.path()).value_or("[]")).childs())
                for (auto& [player, points] : group["players"].members()) score += JSONNode(points).asInt();
        }
        return score;
    }
    std::string oneOf(const std::vector<std::string>& list) {
        return list[size_t(random.range(0, int(list.size())))];
    }

    // root refers into folder, so folder has to be declared first. Members are destroyed in
    // reverse order, so the server goes before its folder does.
    TestFolder folder{"tournament-points"};
    const std::filesystem::path& root = folder.path;
    DateTime now;
    std::string story;                                        // of this life
    int& level = shared<int>();                               // that is to be won
    std::array<int, 3>& goods = shared<std::array<int, 3>>(); // hammers and balls of the player, gold medals
    std::optional<ServerProgram> server;
    // Numbers are drawn only in the test's process, before a game starts, so a kill doesn't
    // disturb the sequence and the same seed gives the same choices.
    Random random{Endurance::seed};
};

// The player of some levels, with a server of its own.
void TournamentPointsTest::live(int kills) {
    // A server from an earlier call has to stop before its folder is removed.
    server.reset();
    std::filesystem::remove_all(root);
    story.clear();
    setClock("2027-02-07 12:00"); // a Sunday
    server.emplace(root / "server");
    ASSERT_EQ(play("phone",
                   [&](PlayedGame& game) {
                       for (int i = 0; i < 24; ++i) PlayedGame::winLevel(0);
                       ASSERT_TRUE(until(game, [] { return scoopCup() && scoopCup()->is(States::Main); }));
                       ASSERT_TRUE(game.isSaved());
                   }),
              End::Normal);
    setClock("2027-02-08 12:00");
    ASSERT_EQ(play("phone",
                   [&](PlayedGame& game) {
                       ASSERT_TRUE(
                           until(game, [] { return surfCup() && surfCup()->is(States::Introduction); }));
                       surfCup()->nextState();
                       // This win counts for scoopCup() but not yet for surfCup(), which is why
                       // the sums below expect wins + 1 for one and wins * 100 for the other.
                       winLevel(game, [] {});
                       ASSERT_TRUE(until(game, [] { return surfCup()->isInGroup(); }));
                       takeRewards();
                       ASSERT_TRUE(until(game, [] { return surfCup()->is(States::Main); }));
                       ASSERT_TRUE(until(game, [] { return !scoopCup()->playersScores(); }));
                       goods = {PlayedGame::count(PlayedGame::tool), PlayedGame::count("horn"), 0};
                       ASSERT_TRUE(game.isSaved());
                   }),
              End::Normal);
    // A copy, as meet() writes new numbers into goods.
    const auto before = goods;
    int wins = 0;
    for (int i = 0; i < kills && !HasFailure(); ++i) wins += playUntilKilled();
    server->setFault("");
    // Each device comes twice, in turn, so what one of them hands in or takes on its first visit
    // can reach the other on its next.
    for (const char* device : {"phone", "tablet", "phone", "tablet"}) meet(device);
    std::printf("%d of %d killed games had won their level\n", wins, kills);
    // After 7 wins the server must have 700 points for "1" and 8 for "3", and the player 7 medals,
    // one more of the tool and no more horns. From 9 wins on there is one horn more as well. The
    // comparisons add 0 or 1, so a reward given twice shows up.
    EXPECT_EQ(scoreOnServer("1"), wins * 100) << story;
    EXPECT_EQ(scoreOnServer("3"), wins + 1);
    EXPECT_EQ(goods[2], wins) << "a medal for each";
    EXPECT_EQ(goods[0], before[0] + (wins >= 5));
    EXPECT_EQ(goods[1], before[1] + (wins >= 9));
    // Comes after the sums, since it moves the clock on by days and collects what the tournaments
    // pay.
    takePrizes();
    EXPECT_EQ(server->complaints(), "");
}

// Days later, with a kill at some call that changes a file.
void TournamentPointsTest::takePrizes() {
    // Place to gold. Any other place in surfCup() brings 30 and in scoopCup() nothing: second and
    // fourth make 70 + 0, fifth and first make 30 + 200.
    static const std::map<int, int> surfPrizes{{1, 100}, {2, 70}, {3, 50}},
        scoopPrizes{{1, 200}, {2, 140}, {3, 100}};
    auto& prizes = shared<int>();
    auto& gold = shared<int>();
    setClock("2027-02-11 12:00");
    // Returns false on purpose, so until() tries to take the rewards before every frame until its
    // frames run out.
    auto takeAll = [] {
        if (surfCup()) takeRewards();
        return false;
    };
    EXPECT_EQ(play("phone",
                   [&](PlayedGame& game) {
                       ASSERT_TRUE(until(game, [] {
                           return surfCup() && surfCup()->is(States::Rewarding) &&
                                  scoopCup()->is(States::Rewarding);
                       }));
                       // Nothing has called takeRewards() in this process yet, so this is the gold
                       // before the prizes.
                       gold = PlayedGame::count("gold");
                       int place = surfCup()->myPlace(), scoopPlace = scoopCup()->myPlace();
                       prizes = surfPrizes.contains(place) ? surfPrizes.at(place) : 30;
                       if (scoopPrizes.contains(scoopPlace)) prizes += scoopPrizes.at(scoopPlace);
                       ASSERT_TRUE(game.isSaved());
                   }),
              End::Normal);
    for (int i = 0; i < 5; ++i) {
        std::string device = oneOf({"phone", "tablet"});
        int calls = random.range(0, 20);
        play(device, [&](PlayedGame& game) {
            until(
                game, [] { return surfCup() && surfCup()->inited(); }, 5000);
            // Counting starts only after the tournaments are loaded, so the 0 to 19 calls aren't
            // used up by the start. If they last longer than the 1500 frames, the raise at the end
            // kills the game anyway.
            FaultyDisk::watch(root / device);
            FaultyDisk::callsLeft = calls;
            FaultyDisk::then = FaultyDisk::Fault::Kill;
            until(game, takeAll, 1500);
            ::raise(SIGKILL);
        });
    }
    // Both devices must show the same sum, and the phone comes back after the tablet to show that
    // nothing is paid again once the two have met.
    for (const char* device : {"phone", "tablet", "phone"})
        EXPECT_EQ(play(device,
                       [&](PlayedGame& game) {
                           until(game, takeAll, 5000);
                           EXPECT_EQ(PlayedGame::count("gold"), gold + prizes);
                           EXPECT_TRUE(game.isSaved());
                       }),
                  End::Normal);
}

// Both tournaments are there; then the server begins to fail. True when the level was won before the end.
bool TournamentPointsTest::playUntilKilled() {
    static const std::vector<std::string> faults{"",      "late",         "lost",   "cut",
                                                 "error", "unauthorised", "silence"};
    std::string device = oneOf({"phone", "tablet"}), fault = oneOf(faults);
    // In half of the games 1000 file calls are allowed, so the kill normally comes from the
    // frames, 0 to 799. In the other half it may come at one of the first 40 calls that change a
    // file.
    int frames = random.range(0, 800), calls = random.range(0, 2) ? 1000 : random.range(0, 40);
    server->setFault("");
    // Stays 0 if the game dies before a level is open, and the result is then false without a look
    // at the disk.
    level = 0;
    End end = play(device, [&](PlayedGame& game) {
        ASSERT_TRUE(until(
            game, [] { return surfCup() && surfCup()->is(States::Main) && scoopCup()->is(States::Main); }));
        Steplet fetching = WaitForSyncOperation().execute(); // what the other device has won
        ASSERT_TRUE(until(game, [&] { return fetching.hasEnded() && game.island.isThere(); }));
        // Set only after both tournaments are there and the other device's progress has come; a
        // fault any earlier could keep the game from getting that far.
        if (!fault.empty()) server->setFault(fault + " /tournament");
        FaultyDisk::watch(root / device);
        FaultyDisk::callsLeft = calls; // that change a file
        FaultyDisk::then = FaultyDisk::Fault::Kill;
        winLevel(game, [&] {
            // Counted from the win: with frames at 3 the kill comes after the fourth frame. If the
            // island is back sooner, the frames that are left go on below, after the rewards have
            // been asked for.
            if (frames-- == 0) ::raise(SIGKILL);
        });
        takeRewards();
        until(game, [&] { return frames-- <= 0; });
        ::raise(SIGKILL);
    });
    EXPECT_EQ(end, End::Killed);
    // The win counts if it is on the disk, even if the server has heard nothing of it yet. Its
    // points then have to arrive through a later game.
    bool isSaved = level && isWon(device, level);
    story += Text::format("{0}, server {1}, killed after {2} frames: level {3} is {4}; the server has {5}\n",
                          device, fault.empty() ? "honest" : fault, frames, level, isSaved ? "won" : "open",
                          scoreOnServer("1"));
    return isSaved;
}

void TournamentPointsTest::meet(const std::string& device) {
    End end = play(device, [&](PlayedGame& game) {
        EXPECT_TRUE(until(game, [] { return surfCup() && surfCup()->is(States::Main); }));
        // Gives the game 1000 frames to hand in what earlier, killed games left behind, before the
        // rewards are taken.
        until(
            game, [] { return false; }, 1000);
        // Several rewards may be waiting after many wins, and one call asks only for the current
        // one of each tournament.
        for (int i = 0; i < 5; ++i) takeRewards();
        goods = {PlayedGame::count(PlayedGame::tool), PlayedGame::count("horn"), surfCup()->goldMedals()};
        EXPECT_TRUE(game.isSaved());
        until(
            game, [] { return false; }, 500);
    });
    EXPECT_EQ(end, End::Normal);
}

TEST_F(TournamentPointsTest, eachPointAndEachPrizeCountsOnceWhateverHappens) {
    constexpr int most = 40; // there are so many levels
    // 100 kills are played as 40, 40 and 20, each part with a new player, and 0 still gives one
    // kill. The first failure ends the loop, so its folder's story isn't mixed with others.
    for (int kills = std::max(1, Endurance::kills); kills > 0 && !HasFailure(); kills -= most)
        live(std::min(kills, most));
}

}
