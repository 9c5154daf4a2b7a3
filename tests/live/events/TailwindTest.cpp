/*
 * Boots the game with its content, runs one live event in it and checks what that event lends to
 * real levels and what it takes back. begin starts an event by name for a day; enter loads a level
 * and fetches the session that move, leave and moves work on, so it has to come before them. The
 * tests then compare the moves of the level, the wallet and the progress of the event after a win,
 * after a look without a move and after a level that was left.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/Events.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/luckyhours/LuckyHours.h"
#include "live/events/streak/StreakEvent.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/scenarios/LoseScenario.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// The game as it ships, with an event that runs, and levels of it.
class TailwindTest : public testing::Test {
protected:
    TailwindTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(4);
        breakOffTalk();
        DebugModel::disableHints = true;
        events = D::i<SinglePlayerEventManager>();
    }
    template<class T> Ref<T> begin(const char* name) {
        auto event = events->getEventByName(name);
        events->debugActivateEvent(event, DateTimeProvider::now() + std::chrono::days(1));
        game.seconds(0.5);
        return event.as<T>();
    }
    void enter(int number) { // from 1
        D::i<IGameSceneLoader>()->loadLevel(
            D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number)));
        game.seconds(9); // what the kites bring is there
        session = S::di<FMInGameCycleController>();
    }
    void move() {
        auto swap = session->availableShuffles().at(0);
        session->swap(swap.sourceCellPosition, swap.targetCellPosition);
        game.seconds(2);
    }
    void leave() {
        session->node()->get<LoseScenario>()->breakInGame();
        game.seconds(3);
    }
    int moves() { return session->currentInGameResources()[0]->amount(); }
    static std::vector<int> stock() {
        std::vector<int> amounts;
        for (auto name : {"amuletMoves", "horn", "amuletBomb"})
            amounts.push_back(PlayerWallet::of(name)->value());
        return amounts;
    }

    TestGame game;
    Ref<SinglePlayerEventManager> events;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(TailwindTest, kitesLendWhatTheyBringAlsoBeforeItIsOpen) {
    enter(2);
    int usual = moves();
    leave();
    auto streak = begin<StreakEvent>("streak");
    auto before = stock();
    std::vector<int> told;
    subscribe<StreakRewardCollected>(
        [&](const StreakRewardCollected& event) { told.push_back(event.stage); });
    // The first move takes the kites away and the win gives them back with one more: the second
    // round goes from 1 to 0 and then to 2.
    for (int kites = 1; kites <= 2; ++kites) {
        enter(2);
        move();
        EXPECT_EQ(streak->levelsProgress(), 0) << "whoever quits now has lost them";
        session->winToWin();
        EXPECT_EQ(streak->levelsProgress(), kites);
        SceneLoaderManager::instance()->loadScene("Lobby");
        game.seconds(4);
        breakOffTalk();
    }
    enter(2);
    EXPECT_EQ(moves(), usual + 3);
    // The 3 extra moves are a loan to the level, so the wallet must read the same as before.
    EXPECT_EQ(stock(), before);
    leave();
    EXPECT_EQ(streak->levelsProgress(), 2) << "it was just a look";
    enter(2);
    EXPECT_EQ(moves(), usual + 3) << "once more";
    move();
    leave();
    EXPECT_EQ(streak->streak(), 0);
    EXPECT_EQ(streak->doneInRun(), 2);
    EXPECT_EQ(stock(), before);
    // One message for each entry with kites: stage 1 in the second round of the loop, then stage 2
    // for both later entries. The very first entry had no kites and tells nothing.
    EXPECT_EQ(told, (std::vector{1, 2, 2}));
}

TEST_F(TailwindTest, goldenHoursDoubleTheGoldOfALevelOnceAndOnlyWhileTheyLast) {
    auto golden = begin<LuckyHours>("luckyHours");
    enter(2);
    auto show = session->preWin();
    EXPECT_EQ(show->totalMultiplier(), 2);
    show->addMultiplier("level", 2); // a hard one
    EXPECT_EQ(show->totalMultiplier(), 2) << "not fourfold";
    // The level's own 2 has to go first, or it would keep the total at 2 after the event has
    // ended.
    show->removeMultiplier("level");
    golden->timer()->endCount();
    events->debugDeactivateEvent(golden);
    EXPECT_EQ(show->totalMultiplier(), 1);
    EXPECT_FALSE(D::i<IMultiplier>());
}

}
