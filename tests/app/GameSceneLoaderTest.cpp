#include "app/GameSceneLoader.h"

#include "engine/scene/Scenes.h"
#include "level/session/LobbyToInGamePasser.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

class GameSceneLoaderTest : public testing::Test {
protected:
    GameSceneLoaderTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(2);
        scenes = D::I<IGameSceneLoader>();
    }

    TestGame game;
    Service<IGameSceneLoader> scenes;
};

TEST_F(GameSceneLoaderTest, aLevelNeedsALife) {
    auto life = PlayerWallet::Of("life");
    PlayerWallet::Add("life", -life->Value());
    EXPECT_FALSE(scenes->LoadLevel(scenes->NextLevel(), false));
    EXPECT_TRUE(scenes->LoadLevel(scenes->NextLevel(), true));
    game.seconds(1);
    EXPECT_TRUE(PopupManager::Instance()->IsPopupActive("GetLifes/fm_GetLifesPopup"));
    EXPECT_EQ(Scenes::activeName(), "Lobby");

    PopupManager::Instance()->CloseActivePopup();
    PlayerWallet::Apply(life->CreateModificationInfiniteFor(60));
    EXPECT_TRUE(scenes->LoadLevel(scenes->NextLevel(), false)) << "endless lives";
    EXPECT_FALSE(scenes->LoadLevel(scenes->NextLevel(), false)) << "one at a time";
    game.seconds(1);
    EXPECT_EQ(Scenes::activeName(), "Level");
    EXPECT_EQ(LobbyToInGamePasser::Instance()->LastRunnedLvl, scenes->NextLevel());
}

TEST_F(GameSceneLoaderTest, aLevelWithoutABoardLeadsBack) {
    EXPECT_TRUE(scenes->LoadLevel(std::make_shared<LvlModel>(9999, "9999"), false));
    game.seconds(1);
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    EXPECT_FALSE(PopupManager::Instance()->invisibleLocker->IsShowed());
    EXPECT_TRUE(scenes->LoadLevel(scenes->NextLevel(), false)) << "the way is free";
}

TEST_F(GameSceneLoaderTest, scenesHaveTags) {
    auto loader = Scenes::find<GameSceneLoader>();
    for (auto [tag, scene] : {std::pair("inGame", "Level"), {"cafe", "Level"}, {"lobby", "Lobby"}}) {
        loader->LoadSceneByTag(tag);
        game.seconds(1.5);
        EXPECT_EQ(Scenes::activeName(), scene) << tag;
    }
    loader->LoadSceneAndWaitForSync(SceneType::InGame);
    loader->LoadLobby(); // one at a time
    game.seconds(1.5);
    EXPECT_EQ(Scenes::activeName(), "Level") << "nobody can be asked, so it doesn't wait";
}

}
