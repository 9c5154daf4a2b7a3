#include "core/log/DebugModel.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "models/ingame/LevelText.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hints/InGameUIMaskBuilder.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class HintsTest : public testing::Test {
protected:
    HintsTest() : engine(TestGame::withContent()) {}

    void start(const std::string& hints) {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(LevelText::read("name: Test\nmoves: 9\ngoals: redBlock 99\nspawn: 1,1\n"
                                         "colours: red green blue yellow\n" +
                                             hints +
                                             "board:\n  G B Y G B\n  R Y R G Y\n  Y R B Y G\n  G B Y G B\n",
                                         errors));
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        auto camera = SceneNode::create("Camera");
        camera->tag = "MainCamera";
        camera->add<Camera>();
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(level);
        controller = session->node()->add<HintBlobController>();
        controller->registerSession(session, SceneNode::create("HUD"));
        session->startGame();
        session->resume();
        engine.frames(30);
    }
    Ref<InGameHintBlob> shown() { return Scenes::find<InGameHintBlob>(); }
    bool isOpen(int column, int row) {
        auto position = session->grid()->globalGetCellPositionForced({column, row});
        return !session->node()->get<GridInputController>()->isLock(*position);
    }

    TestGame engine;
    Ref<FMInGameCycleController> session;
    Ref<HintBlobController> controller;
};

}

TEST_F(HintsTest, aHintLetsOnlyItsSwapBeMadeAndGoesWithIt) {
    start("hint: 0 \"first\" 2,2 2,3 | 1,3 3,3\nhint: 1 \"second\"\n");
    ASSERT_TRUE(shown());
    EXPECT_TRUE(isOpen(1, 1) && isOpen(1, 2));
    EXPECT_FALSE(isOpen(0, 2) || isOpen(4, 0));
    auto grid = session->grid();
    ASSERT_TRUE(
        session->swap(grid->globalGetCellPositionForced({1, 1}), grid->globalGetCellPositionForced({1, 2})));
    engine.frames(64 * 8);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->hintMessageLabel->key, "second");
    shown()->onOkBtnClick();
    engine.frames(60);
    EXPECT_FALSE(shown());
    EXPECT_TRUE(isOpen(4, 0));
    EXPECT_TRUE(controller->isAllHintsAlreadyDisplayed());
}

TEST_F(HintsTest, whatCantBeDoneIsNotAskedFor) {
    start("hint: 0 \"no bonus\" 2,2\nhint: 0 \"no match\" 1,1 2,1\nhint: 0 \"last\"\n");
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->hintMessageLabel->key, "last");
}

TEST_F(HintsTest, whoSkipsOneSeesNoMore) {
    start("hint: 0 \"first\" 2,2 2,3\nhint: 0 \"second\"\n");
    shown()->onSkipBtnClick();
    engine.frames(60);
    EXPECT_FALSE(shown());
}

TEST_F(HintsTest, theFirstBonusOfEachKindIsExplainedOnce) {
    start("");
    EXPECT_FALSE(shown());
    auto get = [&](int column, const char* bonus) {
        BonusPlacer::place(*session->grid()->globalGetCellPositionForced({column, 0}), bonus);
        session->confirmActivityFor(0.1); // the board comes to rest anew
        engine.seconds(1.5);
        return shown();
    };
    ASSERT_TRUE(get(0, "fireworkBlockView"));
    EXPECT_EQ(shown()->hintMessageLabel->key, "BombHintKey");
    EXPECT_TRUE(isOpen(0, 0) && isOpen(1, 0)) << "it may be tapped, or swapped";
    EXPECT_FALSE(isOpen(2, 0));
    shown()->onSkipBtnClick();
    engine.seconds(1);
    EXPECT_FALSE(get(2, "fireworkBlockView"));
    ASSERT_TRUE(get(4, "bigBombBlockView"));
    shown()->onSkipBtnClick();
    engine.seconds(1);
    ASSERT_TRUE(get(3, "fireworkBlockView")) << "beside others";
    EXPECT_EQ(shown()->hintMessageLabel->key, "tr_combo");
}

TEST_F(HintsTest, newsCountAsToldOnceTheyAreSeen) {
    start("hint: 0 \"first\"\n");
    for (int i = 0; i < 2; ++i) controller->explainOnce("News", "news");
    EXPECT_FALSE(Prefs::has("News"));
    shown()->onOkBtnClick();
    engine.frames(60);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->hintMessageLabel->key, "news");
    EXPECT_TRUE(Prefs::has("News"));
    shown()->onOkBtnClick();
    engine.frames(60);
    EXPECT_FALSE(shown());
}

TEST_F(HintsTest, masksHaveHolesThatLieWithinTheScreen) {
    using Hole = InGameUIMaskBuilder::Hole;
    const struct {
        Hole hole;
        int pixels;
    } cases[] = {{{2, 7, 5, 3}, 12}, {{2.5f, 7, 5, 3}, 8}, // halves go to the even number
                 {{5, 7, 10, 3}, 0}, {{2, 8, 5, 3}, 0},    // these touch the right and the upper edge
                 {{-1, 7, 5, 3}, 0}, {{2, 3, 5, 3}, 0},    {{0, 1, 1, 0}, 1}};
    for (auto& [hole, pixels] : cases) {
        auto texture = InGameUIMaskBuilder::createTextureWithHoles({hole}, 10, 8, {0, 0, 0, 1}, {});
        EXPECT_EQ(std::ranges::count(texture->pixels(), Pixel{255, 255, 255, 255}), pixels) << hole.left;
    }
}

}
