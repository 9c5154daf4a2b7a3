/*
 * Changes between the lobby and levels through the scene loader and checks which requests it
 * accepts and where they end. An accepted request has not changed the scene yet, and may still end
 * in the lobby, so the tests let the game run on before they look at the active scene.
 */
#include "app/GameSceneLoader.h"

#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/LobbyToInGamePasser.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <malloc.h>

namespace game {

class GameSceneLoaderTest : public testing::Test {
protected:
    GameSceneLoaderTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(2);
        breakOffTalk();
        scenes = D::i<IGameSceneLoader>();
    }

    TestGame game;
    Service<IGameSceneLoader> scenes;
};

TEST_F(GameSceneLoaderTest, aLevelNeedsALife) {
    auto life = PlayerWallet::of("life");
    // Takes away just as many lives as there are, leaving none. With false as its second argument
    // the loader then refuses; with true it accepts, but ends at the popup for lives, still in the
    // lobby.
    PlayerWallet::add("life", -life->value());
    EXPECT_FALSE(scenes->loadLevel(scenes->nextLevel(), false));
    EXPECT_TRUE(scenes->loadLevel(scenes->nextLevel(), true));
    game.seconds(1);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("GetLifes/fm_GetLifesPopup"));
    EXPECT_EQ(Scenes::activeName(), "Lobby");

    PopupManager::instance()->closeActivePopup();
    PlayerWallet::apply(life->createModificationInfiniteFor(60));
    EXPECT_TRUE(scenes->loadLevel(scenes->nextLevel(), false)) << "endless lives";
    EXPECT_FALSE(scenes->loadLevel(scenes->nextLevel(), false)) << "one at a time";
    game.seconds(1);
    EXPECT_EQ(Scenes::activeName(), "Level");
    EXPECT_EQ(LobbyToInGamePasser::instance()->lastRunnedLvl, scenes->nextLevel());
}

TEST_F(GameSceneLoaderTest, aLevelWithoutABoardLeadsBack) {
    // The request is accepted at first. The return to the lobby must also hide the locker and
    // leave the loader ready for another request.
    EXPECT_TRUE(scenes->loadLevel(std::make_shared<LvlModel>(9999, "9999"), false));
    game.seconds(1);
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    EXPECT_FALSE(PopupManager::instance()->invisibleLocker->isShowed());
    EXPECT_TRUE(scenes->loadLevel(scenes->nextLevel(), false)) << "the way is free";
}

TEST_F(GameSceneLoaderTest, changesOfSceneLeaveNothingBehind) {
    PlayerWallet::apply(PlayerWallet::of("life")->createModificationInfiniteFor(100'000));
    // Counts inactive parts too, so that something merely switched off still shows up as left
    // behind.
    auto parts = [] { return Scenes::findAll<Scriptlet>(Inactive::Include).size(); };
    auto memory = [] { return double(mallinfo2().uordblks) / 1e6; };
    size_t partsBefore = 0;
    double memoryBefore = 0;
    for (int i = 1; i <= 6; i++) {
        ASSERT_TRUE(scenes->loadLevel(scenes->nextLevel(), false));
        game.seconds(1.5);
        ASSERT_EQ(Scenes::activeName(), "Level");
        scenes->loadLobby();
        game.seconds(1.5);
        ASSERT_FALSE(PopupManager::instance()->invisibleLocker->isShowed());
        // Measured after the second round, so that what the first two load once and keep isn't
        // counted. Rounds three to six may then add no parts and less than 1 MB of heap.
        if (i == 2) partsBefore = parts(), memoryBefore = memory();
    }
    EXPECT_EQ(parts(), partsBefore);
    EXPECT_LT(memory(), memoryBefore + 1);
}

TEST_F(GameSceneLoaderTest, scenesHaveTags) {
    auto loader = Scenes::find<GameSceneLoader>();
    for (auto [tag, scene] : {std::pair("inGame", "Level"), {"cafe", "Level"}, {"lobby", "Lobby"}}) {
        loader->loadSceneByTag(tag);
        game.seconds(1.5);
        EXPECT_EQ(Scenes::activeName(), scene) << tag;
    }
    loader->loadSceneAndWaitForSync(SceneType::InGame);
    loader->loadLobby(); // one at a time
    game.seconds(1.5);
    EXPECT_EQ(Scenes::activeName(), "Level") << "nobody can be asked, so it doesn't wait";
}

}
