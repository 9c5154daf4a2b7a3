// Souvenirs in the whole game, from the first word of a run to its last.
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Block.h"
#include "level/board/InGameGrid.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "tests/support/EventPlay.h"

namespace game {

class SouvenirsTest : public testing::Test {
protected:
    ~SouvenirsTest() override { std::filesystem::remove_all(folder); }

    class Play : public EventPlay {
    public:
        using EventPlay::EventPlay;
        Ref<CollectSinglePlayerEvent> stall() const { return event<CollectSinglePlayerEvent>("collect"); }
        void bring(int amount) const {
            for (auto& element : stall()->collectedData())
                stall()->temporaryCollectedData[element.view] = amount;
            stall()->collectLevel();
        }
        // Until so many are done; gives the gold that they paid.
        int fillOrders(int count) const {
            int gold = 0;
            for (int i = 0; i < 100 && stall()->levelsProgress() < count; ++i) {
                while (stall()->activateNewOrder() >= 0) {
                }
                for (auto& element : std::vector(stall()->collectedData()))
                    stall()->convertCollectedTargets(element.view, stall()->missing(element.view));
                gold += stall()->completeOrder(0);
            }
            return gold;
        }
    };

    static int gold() { return PlayerWallet::of("gold")->value(); }

    const std::filesystem::path folder = testing::TempDir() + "souvenirs-" + std::to_string(getpid());
};

TEST_F(SouvenirsTest, aRunGoesOnAfterARestartPaysOnceAndComesBackWithTheNextWeek) {
    int wallet = 0;
    {
        Play play(folder, "2027-02-05 12:00"); // a Friday
        ASSERT_TRUE(play.stall()->isActive());
        EXPECT_EQ(play.stall()->endDateTime(), at("2027-02-08 10:00"));
        wallet = gold();
        play.bring(90);
        EXPECT_EQ(play.stall()->convertCollectedTargets("redBlock", 5), 2);
        EXPECT_EQ(play.stall()->collectedData()[0].collected, 10);
        play.bring(2000);
        int orders = play.fillOrders(3);
        EXPECT_EQ(orders, 12); // r and g, then gb, who is in a hurry
        EXPECT_EQ(gold(), wallet + orders);
        ASSERT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_FALSE(play.stall()->receiveCurrentReward());
        EXPECT_EQ(gold(), wallet + orders + 20);
        wallet = gold();
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-06 12:00");
        ASSERT_TRUE(play.stall()->isActive());
        EXPECT_EQ(play.stall()->levelsProgress(), 3);
        EXPECT_LT(at("2027-02-08 10:00") - play.stall()->endDateTime(), std::chrono::minutes(1));
        EXPECT_FALSE(play.stall()->needToReward());
        int orders = play.fillOrders(10);
        EXPECT_EQ(play.stall()->levelsProgress(), 10);
        EXPECT_EQ(gold(), wallet + orders);
        EXPECT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_FALSE(play.stall()->isFinished());
        EXPECT_TRUE(play.stall()->receiveCurrentReward());
        EXPECT_TRUE(play.stall()->isFinished());
        EXPECT_EQ(gold(), wallet + orders + 60);
        wallet = gold();
        play.engine.seconds(1);
    }
    {
        Play play(folder, "2027-02-07 12:00"); // the summary may still be read, but nothing begins anew
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(play.stall());
        play.engine.seconds(1);
        EXPECT_FALSE(play.stall()->isActive());
        EXPECT_EQ(gold(), wallet);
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
    auto grid = S::di<AbstractInGameCycleController>()->grid();
    int burst = 0;
    for (auto& position : grid->currentSector().allCellPositionList()) {
        auto block = position->block();
        if (!block || block->blockModel->view != "redBlock") continue;
        block->destroyEventHandler.raise(block, false);
        ++burst;
    }
    EXPECT_GT(burst, 0);
    EXPECT_EQ(inLevel["redBlock"], burst);
    notify(LevelLost());
    EXPECT_EQ(collected(), 0);
    LevelWon won;
    won.isMainSeason = true;
    notify(won);
    EXPECT_EQ(collected(), burst);
}

TEST_F(SouvenirsTest, theyRunFromEachThursdayToMonday) {
    Play play(folder, "2027-02-03 12:00"); // a Wednesday
    EXPECT_FALSE(play.stall()->isActive());
    auto& calendar = D::i<SinglePlayerEventManager>()->calendar();
    using namespace std::chrono;
    for (DateTime time = at("2027-01-01 00:30"); time < at("2028-01-01 00:30"); time += hours(1)) {
        int day = int(weekday(floor<days>(time)).iso_encoding()); // 1 is Monday
        int hour = int(duration_cast<hours>(time - floor<days>(time)).count());
        bool isOn = day > 4 || (day == 4 && hour >= 10) || (day == 1 && hour < 10);
        auto active = calendar.getActiveEvents(time);
        bool isListed = std::ranges::count(active, "collect", [](auto& one) { return one.first; }) == 1;
        ASSERT_EQ(isListed, isOn) << toText(time);
    }
}

}
