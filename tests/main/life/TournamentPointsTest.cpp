// A player with two devices wins levels for two tournaments at once, with a game server that does anything, and the game is
// killed somewhere between the last move of a level and the landing of a reward. Each point and each prize counts once:
//
//   build/test_main_life --gtest_filter='TournamentPoints*' --kills 200
#include "app/BotPlayer.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/AttemptTournamentController.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/main/life/Endurance.h"
#include "tests/main/life/PlayedGame.h"
#include "tests/main/life/Processes.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "ui/popups/IPopupManager.h"

#include <signal.h>

namespace game {

class TournamentPointsTest : public testing::Test {
protected:
    using States = BaseTournamentController::States;
    // Of one run of the game, as far as it came.
    struct Run {
        // Stays 0 when the run ended before it chose a level; such a run adds nothing to the
        // expected sums.
        int level;                                // that it was about to win
        bool countsForSurfCup, countsForScoopCup; // the game knew of them
    };

    ~TournamentPointsTest() override { std::filesystem::remove_all(root); }

    // The game and the server go by the same clock.
    void setClock(const char* time) {
        // The time must fit the format, since the result is dereferenced unchecked. The first call
        // also creates the server's directory, so it comes before the server is started there. A
        // game takes the time over when play() begins.
        now = *parseDateTime(time, "yyyy-MM-dd HH:mm");
        std::filesystem::create_directories(root / "server");
        Files::replace(root / "server/now.txt", time);
    }
    // In a process of its own.
    template<class Deed> End play(const std::string& device, Deed deed) {
        return runInProcess([&] {
            // A device has a directory of its own, so the next run on it goes on from what the
            // last one managed to save. A deed's own variables stay in its process: results must
            // go through shared() objects or through files.
            PlayedGame game(root / device, server->url());
            DateTimeProvider::setUtcNow(now);
            leaveParcelsAlone();
            breakOffTalk();
            deed(game);
        });
    }
    static Ref<BaseTournamentController> tournament(const char* eventId) {
        // In the first frames the manager may be absent or not yet set up. That gives null here,
        // so the conditions passed to until() ask for the tournament itself before they ask for
        // its state.
        auto manager = D::i<ITournamentsManager>();
        return manager && manager->isInited() ? manager->getCurrentTournamentByEventID(eventId) : nullptr;
    }
    static Ref<AttemptTournamentController> surfCup() {
        return tournament("1").as<AttemptTournamentController>();
    }
    static Ref<BaseTournamentController> scoopCup() { return tournament("3"); }

    // False when it doesn't come in so many frames.
    template<class Test> static bool until(PlayedGame& game, Test test, int frames = 20'000) {
        // The test is asked before a frame and once more after the loop, so a condition that
        // already holds costs no frame. A test with side effects must bear this second asking: a
        // countdown like frames-- <= 0 from 3 runs three frames, ends at 0 and is then asked again
        // at -1.
        for (int i = 0; i < frames && !test(); ++i) {
            game.frameWithServer();
            breakOffTalk();
            // Runs at the 1000th, 2000th and so on, so a wait of 500 frames does without it and
            // one of 1000 has it once.
            if (i % 1000 == 999 && D::i<ITournamentsManager>()) D::i<ITournamentsManager>()->tryUpdateState();
        }
        return test();
    }
    // afterFrame is called only in the last loop, from the win until the island is back. A kill
    // raised from it therefore can't fall before the win.
    static void winLevel(PlayedGame& game, const std::function<void()>& afterFrame) {
        D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
        for (int i = 0; i < 2000 && !S::di<FMInGameCycleController>(); ++i) game.engine.frames(1, 1 / 30.0);
        for (int i = 0; i < 60; ++i) game.engine.frames(1, 1 / 30.0);
        S::di<FMInGameCycleController>()->winToWin();
        for (int i = 0; i < 3000 && !game.island.isThere(); ++i) {
            game.engine.frames(1, 1 / 30.0);
            usleep(500); // for the server
            if (i % 20 == 0) goOn();
            afterFrame();
        }
    }
    static void goOn() { // in the popup that is open
        auto popup = D::i<IPopupManager>()->activePopup();
        // The button is looked for by name first, and the bot's way on is the fallback for popups
        // without one. With no popup open nothing is tapped, even if a scene has such a button.
        auto close = popup ? Scenes::findByName("CloseButton") : nullptr;
        if (popup && !close) close = BotPlayer::wayOn(*popup);
        if (close) Input::simulate().tap(close);
    }
    // What the board and the prize's window do.
    static void takeRewards() {
        // Asks for the rewards whether or not any is due, and callers repeat it, so a reward
        // handed out twice shows up in the counts of goods.
        for (auto& one : D::i<ITournamentsManager>()->tournamentControllers()) {
            auto withChests = one.as<TournamentControllerWithSubTargets>();
            if (withChests) withChests->getCurrentTargetReward();
            one->getCurrentReward();
        }
    }
    // Read from the file and not from the game, as the process may be dead by now. With no file
    // yet the level counts as not won.
    bool isWon(const std::string& device, int level) const {
        auto progress = JSONNode::parse(Files::read(root / device / "ud.json").value_or("{}"));
        return progress["lvls"][std::to_string(level)]["state"].asInt() == LvlUserData::LVL_STATE_COMPLETED;
    }
    // Adds the points of all players in all groups of one kind. The dot after the kind keeps "1"
    // from taking in files that begin with "10". A directory that isn't there yet gives 0, as the
    // error code stops the iterator from throwing.
    int scoreOnServer(const std::string& kind) const {
        int score = 0;
        std::error_code none;
        for (auto& file : std::filesystem::directory_iterator(root / "server/tournaments", none)) {
            if (!file.path().filename().string().starts_with(kind + ".")) continue;
            for (auto& group : JSONNode::parse(Files::read(file.path()).value_or("[]")).childs())
                for (auto& [player, points] : group["players"].members()) score += JSONNode(points).asInt();
        }
        return score;
    }
    std::string oneOf(const std::vector<std::string>& list) {
        return list[size_t(random.range(0, int(list.size())))];
    }

    const std::filesystem::path root = testing::TempDir() + "tournament-points-" + std::to_string(getpid());
    DateTime now;
    std::optional<ServerProgram> server;
    // The same seed draws the same devices, faults and frame counts again, which helps to repeat a
    // failure.
    Random random{Endurance::seed};
};

TEST_F(TournamentPointsTest, eachPointAndEachPrizeCountsOnceWhateverHappens) {
    const std::vector<std::string> devices{"phone", "tablet"};
    const std::vector<std::string> faults{"", "", "late", "lost", "cut", "error", "unauthorised", "silence"};
    // Written by the child and read by the test after the child was killed, so plain variables
    // wouldn't do.
    auto& run = shared<Run>();
    auto& goods = shared<std::array<int, 3>>(); // hammers and balls of the player, gold medals

    setClock("2027-02-07 12:00"); // a Sunday
    server.emplace(root / "server");
    ASSERT_EQ(play("phone",
                   [&](PlayedGame& game) {
                       // This is PlayedGame's own winLevel, not the fixture's function of the same
                       // name used further down.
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
                       winLevel(game, [] {});
                       ASSERT_TRUE(until(game, [] { return surfCup()->isInGroup(); }));
                       takeRewards();
                       ASSERT_TRUE(until(game, [] { return surfCup()->is(States::Main); }));
                       ASSERT_TRUE(until(game, [] { return !scoopCup()->playersScores(); }));
                       // Counted last, after the rewards were asked for and both tournaments were
                       // waited for, so what the preparation gives belongs to the starting
                       // amounts.
                       goods = {PlayedGame::count(PlayedGame::tool), PlayedGame::count("horn"), 0};
                       ASSERT_TRUE(game.isSaved());
                   }),
              End::Normal);
    // A copy, not a reference: the meetings at the end overwrite the shared goods.
    const auto before = goods;
    // The level won in the preparation already brought one scoop, but it was won while the surf
    // cup was still in its introduction and isn't counted there.
    int scoops = 1, wins = 0;
    auto playRandomly = [&](int last) { // killed after so many frames at the latest
        std::string device = oneOf(devices), fault = oneOf(faults);
        server->setFault(fault.empty() ? "" : fault + " /tournament");
        run = {};
        // One countdown for the whole run. With 200 drawn and 150 frames between win and island,
        // 50 are left: the rewards are asked for, 50 more frames pass and then the game is killed.
        // With 100 drawn it dies on the way to the island.
        int frames = random.range(0, last);
        play(device, [&](PlayedGame& game) {
            bool isThere = until(
                game, [] { return surfCup() && surfCup()->isInGroup() && scoopCup()->isInGroup(); }, 2000);
            auto level = D::i<IGameSceneLoader>()->nextLevel();
            // Noted before the win, because after it the process can end at any frame. If the
            // groups didn't come in time, a stored Main state still shows that the game knew of
            // the tournament.
            run = {level->id, isThere || (surfCup() && surfCup()->storedState() == States::Main),
                   isThere || (scoopCup() && scoopCup()->storedState() == States::Main)};
            winLevel(game, [&] {
                if (frames-- == 0) ::raise(SIGKILL);
            });
            takeRewards();
            until(
                game, [&] { return frames-- <= 0; }, last);
            ::raise(SIGKILL);
        });
        // A win lost with the kill is expected nowhere: only a level that the device's own file
        // calls completed adds to the sums.
        bool isSaved = run.level && isWon(device, run.level);
        wins += isSaved && run.countsForSurfCup;
        scoops += isSaved && run.countsForScoopCup;
    };
    for (int i = 0; i < std::max(1, Endurance::kills); ++i) {
        playRandomly(600);
        if (HasFailure()) break;
    }
    server->setFault("");
    auto meet = [&](const std::string& device) {
        EXPECT_EQ(play(device,
                       [&](PlayedGame& game) {
                           EXPECT_TRUE(until(game, [] { return surfCup() && surfCup()->isInGroup(); }));
                           // The condition never holds, so this simply lets 1000 frames pass with
                           // the server.
                           until(
                               game, [] { return false; }, 1000);
                           for (int i = 0; i < 5; ++i) takeRewards();
                           goods = {PlayedGame::count(PlayedGame::tool), PlayedGame::count("horn"),
                                    surfCup()->goldMedals()};
                           EXPECT_TRUE(game.isSaved());
                           until(
                               game, [] { return false; }, 500);
                       }),
                  End::Normal);
    };
    // Both devices come twice, so that the first learns what the second brought. The goods
    // compared below are those of the tablet's last visit.
    for (const char* device : {"phone", "tablet", "phone", "tablet"}) meet(device);
    EXPECT_EQ(scoreOnServer("1"), wins * 100);
    EXPECT_EQ(scoreOnServer("3"), scoops);
    EXPECT_EQ(goods[2], wins) << "a medal for each";
    // With 7 wins the server holds 700 points for the surf cup, the player has 7 medals and one
    // more of the first prize, and the second, due from 9 wins, is still missing.
    EXPECT_EQ(goods[0], before[0] + (wins >= 5));
    EXPECT_EQ(goods[1], before[1] + (wins >= 9));
    EXPECT_EQ(server->complaints(), "");
}

}
