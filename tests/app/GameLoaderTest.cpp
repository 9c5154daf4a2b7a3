/*
 * Starts the game from the Preloader scene as a new player would find it and checks what is there
 * once the lobby is up: lives, levels, locked episodes, the exit question and the shipped
 * parameters. The tests reach the running game through its instances and services, so a game must
 * be built and the Preloader loaded first. The fixture does both; the server test builds a game of
 * its own for each server, since the address has to be set in between.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "models/config/HardLvlController.h"
#include "models/spare/AllEpisodeUnlockingController.h"
#include "tests/support/QuietStory.h"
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

TEST(GameLoaderServerTest, noServerDelaysTheLobby) {
    auto logIn = WebServer::answer(200, "{\"token\": \"t\"}");
    // The last two tell the log-in from other requests by the word auth in the request line, so
    // the game gets its token and fails only afterwards.
    std::pair<const char*, WebServer::Handler> servers[] = {
        {"never answers", [](auto&) { return ""; }},
        {"hangs up", [](auto&) { return WebServer::cut; }},
        {"fails", [](auto&) { return WebServer::answer(503, "sorry"); }},
        {"has nothing to say", [](auto&) { return WebServer::answer(200, "{}"); }},
        {"only answers the log-in", [=](auto& r) { return r.line.find("auth") != r.line.npos ? logIn : ""; }},
        {"refuses all after the log-in",
         [=](auto& r) { return r.line.find("auth") != r.line.npos ? logIn : WebServer::answer(401, "{}"); }},
    };
    for (auto& [name, answer] : servers) {
        // Declared before the game and so destroyed after it: the game has its server for as long
        // as it runs.
        WebServer server(answer);
        Options options = TestGame::withContent();
        options.network = true;
        TestGame game(options);
        CustomBuildSettings::instance()->releaseServers.serverUrl = server.url("");
        Scenes::load("Preloader");
        // The lobby must be there after 0.6 seconds, whatever the server does. The ten seconds
        // further down give late failures time to show.
        game.seconds(0.6);
        EXPECT_EQ(Scenes::activeName(), "Lobby") << name;
        EXPECT_FALSE(SceneLoaderManager::instance()->isLoading()) << name;
        EXPECT_EQ(D::i<BaseResourcesController>()->getResourceUserData("life")->value(), 5);
        game.seconds(10);
        EXPECT_EQ(Scenes::activeName(), "Lobby") << name;
    }
}

TEST_F(GameLoaderTest, bringsANewPlayerIntoTheLobby) {
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    auto levels = std::dynamic_pointer_cast<Match3LevelManager>(D::i<AbstractGEManager>()->getLevelManager());
    ASSERT_TRUE(levels && levels->getLastAvailableLevel());
    EXPECT_TRUE(levels->getLastAvailableLevel()->inGame());
    EXPECT_GE(levels->getAmountAvailableLevels(), 29);

    auto resources = D::i<BaseResourcesController>();
    EXPECT_EQ(resources->getResourceUserData("life")->value(), 5);
    // Five lives and three more would be eight, but the count stops at six, and the call still
    // returns true.
    EXPECT_TRUE(resources->increaseResourceValue("life", 3));
    EXPECT_EQ(resources->getResourceUserData("life")->value(), 6) << "room for one that is given";
}

TEST_F(GameLoaderTest, theBackButtonAsksBeforeItLeavesTheGame) {
    hearFirstTalk();
    // Waits before the key as well as after it, so that a popup can finish opening or closing
    // between presses. Of the three presses, the first opens the question, the second closes it
    // and the third opens it again.
    auto press = [&] {
        game.seconds(1.2);
        Input::simulate().key(Key::Back);
        game.seconds(0.5);
    };
    press();
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("GameExitPopup"));
    press();
    EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
    press();
    auto question = PopupManager::instance()->activePopup();
    ASSERT_TRUE(question);
    question->node()->at("Panel/Leave")->get<Button>()->onClick.raise();
    EXPECT_FALSE(game.step(0.01)) << "the game is over";
}

TEST_F(GameLoaderTest, aSceneMayOpenAllEpisodes) {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    auto isOpen = [](auto& episode) { return episode->episodeUserData()->isOpened(); };
    auto episodes = models->getModels<EpisodeModel>();
    // Without this the last check could pass with no help from the controller. Both checks ask the
    // same episode objects.
    ASSERT_FALSE(std::ranges::all_of(episodes, isOpen));
    SceneNode::create("Door")->add<AllEpisodeUnlockingController>();
    game.frames(2);
    EXPECT_TRUE(std::ranges::all_of(episodes, isOpen));
}

TEST_F(GameLoaderTest, readsTheShippedParameters) {
    auto parameters = D::i<GameParameters>()->data();
    EXPECT_EQ(parameters["wonLevelReward"]["blockViewiewToCoins"].getInt("multicolorBlock"), 3);

    auto level = std::make_shared<LvlModel>(1, "1");
    EXPECT_EQ(HardLvlController::getHardLvlMultiplier(*level), 1);
    level->setInGame(std::make_shared<InGameModel>());
    // Gold 1, 2 and 3 give 1, 2 and 4, and a level counts as hard from 2 on.
    for (auto [gold, multiplier] : {std::pair(1, 1), {2, 2}, {3, 4}}) {
        level->inGame()->goldMultiplier = gold;
        EXPECT_EQ(HardLvlController::getHardLvlMultiplier(*level), multiplier);
        EXPECT_EQ(HardLvlController::isHardOrSuperHardLevel(*level), gold > 1);
    }
}

}
