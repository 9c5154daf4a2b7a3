/*
 * Lets the built-in bot play on from the player's next level and counts the levels it reaches,
 * with at most 900 game seconds for four of them.
 */
#include "app/GameSceneLoader.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// From level to level, through all popups on the way, with nothing but touches.
TEST(PlayThroughTest, theBotFindsItsWayFromLevelToLevel) {
    TestGame game(TestGame::withContent());
    GameSceneLoader::botPlays = true;
    Lock noBot([] { GameSceneLoader::botPlays = false; });
    Scenes::load("Preloader");
    game.seconds(2);
    auto scenes = D::i<IGameSceneLoader>();
    auto first = scenes->nextLevel();
    scenes->loadLevel(first);
    int levels = 0;
    std::shared_ptr<LvlModel> last;
    for (int second = 0; second < 900 && levels < 4; ++second) {
        game.seconds(1);
        auto session = S::di<FMInGameCycleController>();
        // last is null at first, so the first level counts as one. Playing the same level again
        // adds nothing, so the bot has to move on.
        if (session && session->currentLvl() != last) last = session->currentLvl(), ++levels;
    }
    EXPECT_EQ(levels, 4) << Scenes::activeName();
}

}
