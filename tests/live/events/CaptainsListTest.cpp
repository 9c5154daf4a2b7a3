// The Captain's list in the whole game: what counts for it, and what it gives.
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "tests/support/EventPlay.h"
#include "tests/support/NoLessons.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Each Play on the same folder is another visit of the same player, so what one has saved the next
// one finds. The folder is removed after each test, or the next test would begin with that
// player's progress.
class CaptainsListTest : public testing::Test {
protected:
    ~CaptainsListTest() override { std::filesystem::remove_all(folder); }

    // NoLessons stands first among the bases, so it is in force before EventPlay starts the game
    // and until after the game has ended.
    class Play : NoLessons, public EventPlay {
    public:
        Play(const std::filesystem::path& folder, const char* time) : EventPlay(folder, time, 45) {}
        Ref<CascadeSinglePlayerEvent> first() const {
            return event<CascadeSinglePlayerEvent>("cascadeFirst");
        }
        Ref<CascadeSinglePlayerEvent> list() const { return event<CascadeSinglePlayerEvent>("cascade"); }
        // With another list, which stays as it was until it is over.
        void beginAnew(const std::string& settings) const {
            // The order matters: a running list keeps its tasks, so it has to be ended before the
            // parameters change and begun again after that. The date is when the new run ends.
            auto events = D::i<SinglePlayerEventManager>();
            events->tryDeactivateEvent(first());
            D::i<GameParameters>()->change("cascadeFirst",
                                           JSONNode::parse(R"({"settings": )" + settings + "}"));
            events->debugActivateEvent(first(), at("2027-01-14 10:00"));
        }
        // Closes at most one window a second, so those that follow one another get their turn.
        void closeWindows(int seconds) {
            for (int i = 0; i < seconds; ++i) {
                engine.seconds(1);
                PopupManager::instance()->closeActivePopup();
            }
        }
        void endFirst() {                                                   // its rewards and its last word
            // Gives up after twenty rounds, so an event that never ends fails in the test's own
            // checks and doesn't hang it.
            for (int i = 0; i < 20 && first()->isActive(); ++i) windows(1); // somebody may talk
        }
    };

    static int gold() { return PlayerWallet::of("gold")->value(); }
    static constexpr const char* monday = "2027-01-11 12:00";

    // The process id keeps test runs that go on at the same time out of each other's folders.
    const std::filesystem::path folder = testing::TempDir() + "list-" + std::to_string(getpid());
};

}

TEST_F(CaptainsListTest, theFirstOneComesOnceAndBeforeTheOther) {
    {
        // The braces end this visit before the next one opens the same folder.
        Play play(folder, monday);
        ASSERT_TRUE(play.first()->isActive());
        EXPECT_FALSE(play.list()->isActive());
        int before = gold(), horns = PlayerWallet::of("horn")->value();
        // The first task takes 30 red blocks, as a later test shows. The five beyond that are
        // lost, because the next task counts levels.
        play.first()->collectLevel({{"redBlock", 35}, {"blueBlock", 9}});
        EXPECT_EQ(play.first()->levelsProgress(), 1);
        EXPECT_EQ(play.first()->stageProgress(), 0) << "blocks are no levels";
        for (int i = 0; i < 3; ++i) play.first()->collectLevel({});
        EXPECT_EQ(play.first()->levelsProgress(), 3);
        // Nothing was collected on the way, so the 60 gold and the horn have to come together now.
        play.first()->showProgressExternal(); // all three rewards as one
        Visit::instance()->allow(0);          // no other window comes in this visit
        play.endFirst();
        EXPECT_EQ(gold(), before + 60);
        EXPECT_EQ(PlayerWallet::of("horn")->value(), horns + 1);
        EXPECT_FALSE(play.first()->isActive());
        EXPECT_TRUE(play.list()->isActive()) << "the next one follows at once";
        play.engine.seconds(1);
    }
    // The first list doesn't come a second time, though its weekday has come round again.
    Play play(folder, "2027-02-08 12:00"); // four weeks later
    EXPECT_FALSE(play.first()->isActive());
    EXPECT_TRUE(play.list()->isActive());
    EXPECT_LE(play.list()->levelsProgress(), 0);
}

TEST_F(CaptainsListTest, whatIsTooMuchCountsForTheSameThingAlone) {
    {
        Play play(folder, monday);
        play.closeWindows(3);
        // Two tasks for red blocks, then a row of two wins, then four levels. The next visit has
        // to find all four still there, with the list it was begun with.
        play.beginAnew(
            R"([{"el": [{"redBlock": 5}], "p": "cascade_1"}, {"el": [{"redBlock": 9}], "p": "cascade_1"},
                           {"streak": 2, "p": "cascade_1"}, {"lvl": 4, "p": "cascade_1"}])");
        play.engine.seconds(1);
    }
    Play play(folder, "2027-01-11 13:00");
    auto list = play.first();
    ASSERT_EQ(list->maxProgress(), 4);
    struct Level {
        int red; // below 0: it was lost
        int done, count;
    };
    // 7 red blocks fill the task of 5 and carry 2 over, as the next task is for red blocks too. 6
    // more make 8, and another 6 make 14 of 9, but those 5 are dropped because a row of wins
    // follows. A loss sets that row back to 0 but takes no finished task away. The win that ends
    // the row doesn't count for the four levels either, so the last task starts at 0.
    for (auto [red, done, count] :
         {Level{7, 1, 2}, Level{6, 1, 8}, Level{6, 2, 0}, Level{0, 2, 1}, Level{-1, 2, 0}, Level{0, 2, 1},
          Level{0, 3, 0}, Level{-1, 3, 0}, Level{0, 3, 1}}) {
        if (red < 0)
            list->loseLevel();
        else
            list->collectLevel({{"redBlock", red}});
        EXPECT_EQ(list->levelsProgress(), done);
        EXPECT_EQ(list->stageProgress(), count);
    }
}

TEST_F(CaptainsListTest, onlyLevelsOfTheMainWayBreakARow) {
    {
        Play play(folder, monday);
        play.closeWindows(3);
        play.beginAnew(R"([{"streak": 3, "p": "cascade_1"}])");
        play.engine.seconds(1);
    }
    Play play(folder, "2027-01-11 13:00");
    // A level is loaded first, so the events below are told while one is being played.
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    play.engine.seconds(4);
    // Takes the event by value, so the flag is set on a copy of its own and one helper serves all
    // the types.
    auto tell = [](auto event, bool isMainSeason) {
        event.isMainSeason = isMainSeason;
        notify(event);
    };
    tell(LevelStarted{}, true);
    tell(LevelWon{}, true);
    tell(LevelWon{}, false);
    tell(LevelLost{}, false);
    tell(LevelLeft{}, false);
    // One win of the main way counts. The win, the loss and the leaving elsewhere neither lengthen
    // the row nor break it. A row of three is asked for, so a single win can't finish the task and
    // hide the count.
    EXPECT_EQ(play.first()->stageProgress(), 1);
    tell(LevelLost{}, true);
    EXPECT_EQ(play.first()->stageProgress(), 0);
}

TEST_F(CaptainsListTest, whatIsDueWhenTimeRunsOutIsGivenOnce) {
    // Kept outside the visits, as the gold of the last one is compared with what there was before
    // the first.
    int before = 0;
    {
        Play play(folder, monday);
        before = gold();
        // Finishes the first task, but this visit ends without its reward being shown.
        play.first()->collectLevel({{"redBlock", 30}});
        EXPECT_TRUE(play.first()->needToReward());
        play.engine.seconds(1);
    }
    // Both visits come after the list's time has run out. The first pays the 30 gold that was due,
    // and the second must find the same sum and not 30 more.
    for (int visit = 0; visit < 2; ++visit) {
        Play play(folder, "2027-01-15 12:00");
        play.endFirst();
        EXPECT_EQ(gold(), before + 30);
        EXPECT_FALSE(play.first()->isActive());
        play.engine.seconds(1);
    }
}

TEST_F(CaptainsListTest, blocksOfWonLevelsCount) {
    Play play(folder, monday);
    auto list = play.first();
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    play.engine.seconds(4);
    int burst = burstRedBlocks();
    // With no block burst the last comparison would be 0 with 0 and prove nothing.
    ASSERT_GT(burst, 0);
    // Burst blocks are held back while the level is played and count only when it is won, so a
    // lost level can't add any.
    EXPECT_EQ(list->stageProgress(), 0);
    LevelWon won;
    won.isMainSeason = true;
    notify(won);
    EXPECT_EQ(list->stageProgress(), burst);
}

}
