#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/BotPlays.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// From level to level, through all popups that they show, with nothing but touches. The first ones lead to the island.
TEST(PlayThroughTest, theBotFindsItsWayFromLevelToLevel) {
    TestGame game(TestGame::withContent());
    BotPlays bot;
    Scenes::load("Preloader");
    game.seconds(2);
    auto scenes = D::i<IGameSceneLoader>();
    int levels = 0;
    std::shared_ptr<LvlModel> last;
    for (int second = 0; second < 900 && levels < 4; ++second) {
        if (Scenes::activeName() == "Lobby") scenes->loadLevel(scenes->nextLevel());
        game.seconds(1);
        auto session = S::di<FMInGameCycleController>();
        if (session && session->currentLvl() != last) last = session->currentLvl(), ++levels;
    }
    EXPECT_EQ(levels, 4) << Scenes::activeName();
}

}
