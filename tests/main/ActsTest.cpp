/*
 * Plays moves written as text on a prepared board, and checks that a step nobody could play is
 * refused. A script is read when it is constructed, which is where a wrong step throws; afterwards
 * it needs a call of play in each frame until it says that it is played.
 */
#include "main/PlayScript.h"

#include "app/GameSceneLoader.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Error.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestBoard.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(PlayScript, movesOnceTheBoardIsAtRest) {
    TestGame game(TestGame::withContent());
    // The flag is static and would outlast this test, so the lock on the next line holds the
    // function that resets it.
    GameSceneLoader::hasNoLessons = true;
    Lock lessons([] { GameSceneLoader::hasNoLessons = false; });
    Scenes::load("Preloader");
    game.seconds(2);
    // The board has to be in place before the level is loaded.
    GameSceneLoader::ownBoard = TestBoard::readPicture("  G B R B G B\n"
                                                       "  B Y G R B Y\n"
                                                       "  R R B Y R R\n");
    auto scenes = D::i<IGameSceneLoader>();
    scenes->loadLevel(scenes->nextLevel());
    PlayScript script("swap 3,1 3,2; swap 4,2 4,1");
    // Gives up after 1200 frames, so that a script that gets stuck fails the test and doesn't hang
    // it.
    for (int frame = 0; frame < 1200 && !script.isPlayed(); ++frame) {
        script.play();
        game.frames(1);
    }
    ASSERT_TRUE(script.isPlayed());
    game.seconds(1);
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentStep(), 1); // the first swap matches nothing
}

TEST(PlayScript, saysWhatNobodyCanPlay) {
    for (std::string wrong :
         {"jump 1,1", "swap 1,1", "swap 1 2,2", "tap 1,1 2,2", "wait", "press", "close it"}) {
        try {
            // A good step comes first, so the message must name the wrong one alone and not the
            // whole script.
            PlayScript("tap 1,1; " + wrong);
            ADD_FAILURE() << wrong;
        } catch (const Error& error) {
            EXPECT_EQ(error.what(), "no player can \"" + wrong + "\"; wanted \"swap 4,4 5,4\"");
        }
    }
}

}
