#include "app/GameLoader.h"

#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "models/config/AllEpisodeUnlockingController.h"
#include "models/config/HardLvlController.h"
#include "tests/support/TestGame.h"
#include "tests/support/WebServer.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

// The game as it ships, started for the first time.
class GameLoaderTest : public testing::Test {
protected:
    GameLoaderTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.frames(60);
    }
    TestGame game;
};

TEST(GameLoaderServerTest, aServerThatHangsOrFailsDelaysTheGameByTwoSecondsAtMost) {
    for (std::string answer :
         {std::string(), WebServer::answer(503, "sorry"), WebServer::answer(200, "{}")}) {
        WebServer server([=](const WebServer::Request&) { return answer; });
        Options options = TestGame::withContent();
        options.network = true;
        TestGame game(options);
        CustomBuildSettings::Instance()->releaseServers.serverUrl = server.url("");
        Scenes::load("Preloader");
        game.seconds(3);
        EXPECT_EQ(Scenes::activeName(), "Lobby") << answer;
        EXPECT_EQ(D::I<BaseResourcesController>()->GetResourceUserData("life")->Value(), 5);
    }
}

TEST_F(GameLoaderTest, bringsANewPlayerIntoTheLobby) {
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    auto levels = std::dynamic_pointer_cast<Match3LevelManager>(D::I<AbstractGEManager>()->getLevelManager());
    ASSERT_TRUE(levels && levels->GetLastAvailableLevel());
    EXPECT_TRUE(levels->GetLastAvailableLevel()->InGame());
    EXPECT_GE(levels->GetAmountAvailableLevels(), 29);

    auto resources = D::I<BaseResourcesController>();
    EXPECT_EQ(resources->GetResourceUserData("life")->Value(), 5);
    EXPECT_TRUE(resources->IncreaseResourceValue("life", 3));
    EXPECT_EQ(resources->GetResourceUserData("life")->Value(), 6) << "room for one that is given";
}

TEST_F(GameLoaderTest, theBackButtonAsksBeforeItLeavesTheGame) {
    auto press = [&] {
        game.seconds(1.2);
        Input::simulate().key(Key::Back);
        game.seconds(0.5);
    };
    press();
    EXPECT_TRUE(PopupManager::Instance()->IsPopupActive("GameExitPopup"));
    press();
    EXPECT_FALSE(PopupManager::Instance()->IsPopupOpenedOrOpening());
    press();
    auto question = PopupManager::Instance()->ActivePopup();
    ASSERT_TRUE(question);
    question->node()->at("Panel/Leave")->get<Button>()->onClick.raise();
    EXPECT_FALSE(game.step(0.01)) << "the game is over";
}

TEST_F(GameLoaderTest, aSceneMayOpenAllEpisodes) {
    auto models = D::I<AbstractGEManager>()->getModelManager();
    auto isOpen = [](auto& episode) { return episode->EpisodeUserData()->IsOpened(); };
    auto episodes = models->getModels<EpisodeModel>();
    ASSERT_FALSE(std::ranges::all_of(episodes, isOpen));
    SceneNode::create("Door")->add<AllEpisodeUnlockingController>();
    game.frames(2);
    EXPECT_TRUE(std::ranges::all_of(episodes, isOpen));
}

TEST_F(GameLoaderTest, readsTheShippedParameters) {
    auto parameters = D::I<GameParameters>()->Data();
    EXPECT_EQ(parameters["wonLevelReward"]["blockViewiewToCoins"].GetInt("multicolorBlock"), 3);

    auto level = std::make_shared<LvlModel>(1, "1");
    EXPECT_EQ(HardLvlController::GetHardLvlMultiplier(*level), 1);
    level->SetInGame(std::make_shared<InGameModel>());
    for (auto [gold, multiplier] : {std::pair(1, 1), {2, 2}, {3, 4}}) {
        level->InGame()->GoldMultiplier = gold;
        EXPECT_EQ(HardLvlController::GetHardLvlMultiplier(*level), multiplier);
        EXPECT_EQ(HardLvlController::IsHardOrSuperHardLevel(*level), gold > 1);
    }
}

}
