// Souvenirs in the whole game, from the first word of a run to its last.
#include "core/eventbus/GameEvents.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "tests/live/events/StallPlay.h"

namespace game {

class SouvenirsTest : public testing::Test {
protected:
    using Play = StallPlay;

    // The folder's name holds just the process id, so tests that run in one process share it;
    // without this removal the next test would start on the saves of the last.
    ~SouvenirsTest() override { std::filesystem::remove_all(folder); }
    static int gold() { return Play::gold(); }

    const std::filesystem::path folder = testing::TempDir() + "souvenirs-" + std::to_string(getpid());
};

TEST_F(SouvenirsTest, itsWindowOpensByItselfOnceADay) {
    Play play(folder, "2027-02-05 12:00");
    // isFirst is also the expected count: one window on the first way to the lobby and 0 on the
    // second, since the clock stays on the same day.
    for (bool isFirst : {true, false}) {
        play.bring(2000);
        Visit::instance()->begin();
        Visit::instance()->allow(1);
        SceneLoaderManager::instance()->loadScene("Lobby");
        auto windows = play.windows(8);
        EXPECT_EQ(std::ranges::count(windows, "Souvenirs"), isFirst) << testing::PrintToString(windows);
        play.fillOrders(1);
    }
}

TEST_F(SouvenirsTest, aRunGoesOnAfterARestartPaysOnceAndComesBackWithTheNextWeek) {
    int wallet = 0;
    {
        // Each block is one start of the game; the next Play reads what this one left in the
        // folder, so a block must end before another begins.
        Play play(folder, "2027-02-05 12:00"); // a Friday
        ASSERT_TRUE(play.stall()->isActive());
        EXPECT_EQ(play.stall()->endDateTime(), at("2027-02-08 10:00"));
        wallet = gold();
        play.bring(90);
        // Of the 90 pieces 80 go into 2 targets, 40 for each, and 10 stay collected; asking for 5
        // gives just what the pieces suffice for.
        EXPECT_EQ(play.stall()->convertCollectedTargets("redBlock", 5), 2);
        EXPECT_EQ(play.stall()->collectedData()[0].collected, 10);
        play.bring(2000);
        int orders = play.fillOrders(3);
        EXPECT_EQ(orders, 20); // r and g, then gb, who is in a hurry
        EXPECT_EQ(gold(), wallet + orders);
        ASSERT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_FALSE(play.stall()->receiveCurrentReward());
        EXPECT_EQ(gold(), wallet + orders + 30);
        wallet = gold();
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-06 12:00");
        ASSERT_TRUE(play.stall()->isActive());
        EXPECT_EQ(play.stall()->levelsProgress(), 3);
        // The end may come back a little before 10:00, but by less than a minute; a later end
        // isn't caught by this check.
        EXPECT_LT(at("2027-02-08 10:00") - play.stall()->endDateTime(), std::chrono::minutes(1));
        EXPECT_FALSE(play.stall()->needToReward());
        int orders = play.fillOrders(10);
        EXPECT_EQ(play.stall()->levelsProgress(), 10);
        EXPECT_EQ(gold(), wallet + orders);
        // Two rewards have fallen due between the third order and the tenth. Each call hands out
        // one, and the run is finished only with the second; together they pay 60.
        EXPECT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_FALSE(play.stall()->isFinished());
        EXPECT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_TRUE(play.stall()->isFinished());
        EXPECT_EQ(gold(), wallet + orders + 60);
        wallet = gold();
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-07 12:00"); // the summary is still to be read
        auto windows = play.windows(12);
        EXPECT_TRUE(std::ranges::count(windows, "SouvenirsSummary")) << testing::PrintToString(windows);
        EXPECT_FALSE(play.stall()->isActive());
        EXPECT_EQ(gold(), wallet);
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-12 12:00");
        ASSERT_TRUE(play.stall()->isActive());
        EXPECT_LE(play.stall()->levelsProgress(), 0); // what begins during a talk is noted at its end
        EXPECT_EQ(play.stall()->collectedData()[0].collected, 0);
    }
}

TEST_F(SouvenirsTest, onlyWhatBurstInWonLevelsIsTheirs) {
    Play play(folder, "2027-02-05 12:00");
    ASSERT_TRUE(play.stall()->isActive());
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    play.engine.seconds(4);
    auto& inLevel = play.stall()->temporaryCollectedData;
    auto collected = [&] { return play.stall()->collectedData()[0].collected; };
    int burst = burstRedBlocks();
    EXPECT_GT(burst, 0);
    EXPECT_EQ(inLevel["redBlock"], burst);
    // The loss neither moves the burst pieces to the collected ones nor drops them: the win sent
    // next still brings the same number.
    notify(LevelLost());
    EXPECT_EQ(collected(), 0);
    LevelWon won;
    won.isMainSeason = true;
    notify(won);
    EXPECT_EQ(collected(), burst);
}

}
