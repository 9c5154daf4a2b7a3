/*
 * Runs a proxy through two sessions, one after the other, and checks that it passes on calls,
 * state and `startStep` only from `loadLvl` to `unloadLvl`. The session has to be assigned before
 * the level is loaded.
 */
#include "level/spare/ProxyInGameCycleController.h"

#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(ProxyInGameCycleController, standsForTheSessionBetweenLoadingAndUnloading) {
    TestEngine engine;
    auto level = std::make_shared<LvlModel>(1, "1");
    level->setInGame(TestBoard::readPicture("  R G B\n  G Y R\n  B Y G\n"));
    auto proxy = SceneNode::create("Proxy")->add<ProxyInGameCycleController>();
    int steps = 0;
    std::string states;
    proxy->startStep.add([&] { ++steps; });
    proxy->currentInGameStateChangeEventHandler.add(
        [&](InGameState, InGameState now) { states += std::to_string(int(now)); });

    proxy->loadLvl(level);
    EXPECT_EQ(proxy->currentInGameState(), InGameState::notInited) << "there is no session";
    for (int i = 0; i < 2; ++i) {
        auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        proxy->shuffleInGameCycleController = session;
        // This pause must leave nothing behind, or the single `resume` below would not reach
        // `resumed`.
        proxy->pause(); // nobody hears it
        proxy->loadLvl(level);
        EXPECT_EQ(proxy->currentLvl(), level);
        EXPECT_EQ(proxy->grid(), session->grid());
        proxy->startGame();
        proxy->resume();
        EXPECT_EQ(proxy->currentInGameState(), InGameState::resumed);
        EXPECT_FALSE(proxy->currentInGameResources().empty());
        steps = 0;
        session->startStep.raise();
        EXPECT_EQ(steps, 1);
        // Compared as a whole, so an extra change, such as one raised by `unloadLvl` in the round
        // before, fails here.
        EXPECT_EQ(states, "234");
        states.clear();

        proxy->unloadLvl();
        // The old session still raises its event, but `steps` stays at 1 because the proxy has let
        // go of it.
        session->startStep.raise();
        EXPECT_EQ(steps, 1);
        EXPECT_EQ(proxy->currentInGameState(), InGameState::notInited);
        EXPECT_TRUE(proxy->currentInGameResources().empty());
        EXPECT_FALSE(proxy->grid());
        destroyNow(session->node());
    }
}

}
