/*
 * Plays levels from load to win in the whole game and counts the gift popups that come before the
 * lobby. The fixture starts at the Preloader scene; giftsAfter then loads, wins, closes the win
 * popup and presses Take on gift after gift. Wallet and progress carry over between calls in one
 * test, so the order of the levels matters.
 */
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

// The game as it ships.
class FreeBoostersTest : public testing::Test {
protected:
    FreeBoostersTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        // A static flag that outlives the test, so the destructor sets it back.
        DebugModel::disableHints = true;
    }
    ~FreeBoostersTest() override { DebugModel::disableHints = false; }

    // Wins a level, goes on, and tells how many gifts come.
    int giftsAfter(int number, bool isKilled = false) {
        auto levels = D::i<AbstractGEManager>()->getModelManager();
        D::i<IGameSceneLoader>()->loadLevel(levels->getModel<LvlModel>(std::to_string(number)));
        game.seconds(2.5);
        S::di<FMInGameCycleController>()->winToWin();
        game.seconds(2);
        auto popups = PopupManager::instance();
        popups->closeActivePopup();
        game.seconds(1);
        int gifts = 0;
        // With isKilled the loop is left before the count goes up, so the gift stays on the screen
        // untaken and 0 comes back.
        for (; popups->isPopupActive("FreeBoosterPopup/FreeBoosterPopup"); ++gifts) {
            game.seconds(1);
            if (isKilled) break;
            popups->activePopup()->node()->at("Panel/Take")->get<Button>()->onClick.raise();
            game.seconds(1);
        }
        EXPECT_TRUE(isKilled || Scenes::activeName() == "Lobby");
        return gifts;
    }
    static int owned(const char* tool) { return PlayerWallet::of(tool)->value(); }

    TestGame game;
};

TEST_F(FreeBoostersTest, afterTheWinWithANewToolTwoMoreLieInABox) {
    EXPECT_EQ(giftsAfter(7), 0);
    EXPECT_EQ(giftsAfter(8), 1);
    // One hammer was there before, as the other test shows, and the gift adds two: 1 + 2 = 3.
    EXPECT_EQ(owned("boostHammer"), 3) << "with the first one";
    EXPECT_EQ(giftsAfter(9), 0) << "once";
    EXPECT_EQ(owned("boostHammer"), 3);
    EXPECT_EQ(giftsAfter(20), 2) << "who is far ahead gets them all";
    EXPECT_EQ(owned("boostCross"), 2);
}

TEST_F(FreeBoostersTest, aGiftThatLiesOnTheScreenWhenTheGameEndsIsGivenLater) {
    giftsAfter(8, true);
    EXPECT_EQ(owned("boostHammer"), 1);
    EXPECT_FALSE(PlayerWallet::wasGiven("boostHammer_won"));
}

}
