/*
 * Plays short texts of acts in a real level on a fixed board and checks what they do and how they
 * explain what they can't do. The fixture goes through the Preloader into the next level; play()
 * then reads a text, runs it frame by frame and keeps what is left in rest.
 */
#include "app/GameSceneLoader.h"
#include "core/acts/ActScript.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Error.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestBoard.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

class Acts : public testing::Test {
public:
    void SetUp() override {
        GameSceneLoader::hasNoLessons = true;
        Scenes::load("Preloader");
        game.seconds(2);
        // Set before loadLevel, so that the level begins with this board; the swaps in the tests
        // refer to it.
        GameSceneLoader::ownBoard = TestBoard::readPicture("  G B R B G B\n"
                                                           "  B Y G R B Y\n"
                                                           "  R R B Y R R\n");
        auto scenes = D::i<IGameSceneLoader>();
        scenes->loadLevel(scenes->nextLevel());
    }
    // The flag is static and would stay set for later tests.
    void TearDown() override { GameSceneLoader::hasNoLessons = false; }

    // Gives the script at most 1200 frames. The reason is taken before the last second, which only
    // lets the effects settle.
    bool play(const std::string& text) {
        ActScript script(Act::read(text));
        for (int frame = 0; frame < 1200 && !script.isPlayed(); ++frame) {
            script.play();
            game.frames(1);
        }
        rest = script.rest();
        game.seconds(1);
        return script.isPlayed();
    }

    TestGame game{TestGame::withContent()};
    std::string rest; // what wasn't done
};

TEST_F(Acts, moveOnceTheBoardIsAtRest) {
    ASSERT_TRUE(play("swap 3,1 3,2; swap 4,2 4,1"));
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentStep(), 1); // the first swap matches nothing
}

TEST_F(Acts, openAndClosePopups) {
    ASSERT_TRUE(play("open QuestionPopup leave_game stay"));
    EXPECT_TRUE(D::i<IPopupManager>()->isPopupActive("QuestionPopup"));
    ASSERT_TRUE(play("close"));
    EXPECT_FALSE(D::i<IPopupManager>()->activePopup());
}

TEST_F(Acts, sayWhyTheyAreNotDone) {
    // A missing button is waited for until the frames run out, while an unknown popup throws out
    // of play().
    EXPECT_FALSE(play("press Geer"));
    EXPECT_EQ(rest, "press Geer wasn't done: there is no button Geer, did you mean Gear?");
    try {
        play("open QuestionPopop");
        ADD_FAILURE();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(),
                     "open QuestionPopop: there is no popup QuestionPopop, did you mean QuestionPopup?");
    }
}

}
