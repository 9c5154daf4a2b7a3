#include "level/session/LobbyToInGamePasser.h"

#include "core/eventbus/GameEventManager.h"
#include "models/catalogue/LvlModel.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(LobbyToInGamePasserTest, keepsTheLatestResultUntilTheNextLevel) {
    TestGame game;
    auto events = ComponentProvider::RegisterInSingleScope<GameEventManager>();
    auto passer = std::make_shared<LobbyToInGamePasser>();
    ComponentProvider::RegisterComponent<LobbyToInGamePasser>(passer);
    passer->Init();
    EXPECT_EQ(LobbyToInGamePasser::Instance(), passer);
    EXPECT_FALSE(passer->LastInGameResultEventArgs());
    EXPECT_EQ(passer->LastRunnedLvlTitle(), "");

    passer->Targetlvl = std::make_shared<LvlModel>(1, "1");
    passer->StartBoostUsage = {"horn"};
    auto args = std::make_shared<GameEventsArgs>();
    args->SetArg("progress", 7);
    events->Notify("WinScenario.win", args);
    events->Notify("LoseScenario.prematureExit", args);
    events->Notify("StartScenario.startLvl", args);
    auto result = passer->LastInGameResultEventArgs();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->GetArg("eventId").as<std::string>(), "LoseScenario.prematureExit");
    EXPECT_EQ(result->GetArg("progress").as<int>(), 7);
    EXPECT_FALSE(args->GetArg("eventId").is<std::string>()) << "others read these, too";

    passer->Reset();
    EXPECT_FALSE(passer->LastInGameResultEventArgs());
    EXPECT_FALSE(passer->Targetlvl);
    EXPECT_EQ(passer->StartBoostUsage.size(), 1u);
}

}
