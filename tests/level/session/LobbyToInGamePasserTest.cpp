/*
 * Level events are sent by hand, and the object that carries data between lobby and level is asked
 * what it kept. It holds the arguments of the latest result event until it is reset.
 */
#include "level/session/LobbyToInGamePasser.h"

#include "core/eventbus/GameEventManager.h"
#include "models/catalogue/LvlModel.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(LobbyToInGamePasserTest, keepsTheLatestResultUntilTheNextLevel) {
    TestGame game;
    auto events = ComponentProvider::registerInSingleScope<GameEventManager>();
    auto passer = std::make_shared<LobbyToInGamePasser>();
    passer->make();
    EXPECT_EQ(LobbyToInGamePasser::instance(), passer);
    EXPECT_FALSE(passer->lastInGameResultEventArgs());
    EXPECT_EQ(passer->lastRunnedLvlTitle(), "");

    passer->targetlvl = std::make_shared<LvlModel>(1, "1");
    passer->startBoostUsage = {"horn"};
    auto args = std::make_shared<GameEventsArgs>();
    args->setArg("progress", 7);
    events->notify("WinScenario.win", args);
    events->notify("LoseScenario.prematureExit", args);
    // A start is no result: the premature exit before it has replaced the win and is still there
    // afterwards.
    events->notify("StartScenario.startLvl", args);
    auto result = passer->lastInGameResultEventArgs();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->getArg("eventId").as<std::string>(), "LoseScenario.prematureExit");
    EXPECT_EQ(result->getArg("progress").as<int>(), 7);
    // The id of the event is written into a copy, so the sender's arguments stay as they were.
    EXPECT_FALSE(args->getArg("eventId").is<std::string>()) << "others read these, too";

    passer->reset();
    EXPECT_FALSE(passer->lastInGameResultEventArgs());
    EXPECT_FALSE(passer->targetlvl);
    // A reset drops the result and the target level but keeps the chosen boosts.
    EXPECT_EQ(passer->startBoostUsage.size(), 1u);
}

}
