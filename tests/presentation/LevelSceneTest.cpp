/*
 * Loads the real Level scene and checks how board and HUD go together: that the board finds its
 * place beside the panel in windows of several shapes, and that a goal counts a block only when
 * its picture has reached the sign. The fixture lets 30 frames pass before it takes the scene and
 * its session, and the tests work on the level the scene has opened itself.
 */
#include "presentation/LevelScene.h"

#include "engine/device/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class LevelSceneTest : public testing::Test {
protected:
    LevelSceneTest() : engine(TestGame::withContent()) {
        Scenes::load("Level");
        engine.frames(30);
        scene = Scenes::find<LevelScene>();
        session = scene->Session();
    }

    TestGame engine;
    Ref<LevelScene> scene;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(LevelSceneTest, theBoardStandsBesideTheHudInEveryWindow) {
    for (Vec2 window : {Vec2(1024, 768), Vec2(1280, 720), Vec2(2400, 1080), Vec2(640, 360)}) {
        Screen::resize(window, {{}, window}, 96);
        // The layout gets two frames to follow the new window before anything is measured.
        engine.frames(2);
        auto sector = session->Grid()->currentSector().sectorRect();
        auto camera = Camera::main();
        Vec2 low = camera->worldToScreen(sector.min()).xy(), high = camera->worldToScreen(sector.max()).xy();
        auto panel = scene->hud->panel;
        // Both edges are turned into screen coordinates, since the panel's rectangle is local to
        // its node and the sector's lies in the world.
        float hudEnd = camera->worldToScreen(panel->node()->toWorld(panel->rect().max())).x;
        EXPECT_GT(low.x, hudEnd) << window.x;
        EXPECT_GT(low.y, 0) << window.x;
        EXPECT_LT(high.x, window.x) << window.x;
        EXPECT_LT(high.y, window.y) << window.x;
        EXPECT_GT(high.y - low.y, window.y * 0.6f) << "as large as it fits, in " << window.x;
    }
}

TEST_F(LevelSceneTest, aGoalCountsWhatHasFlownToItsSign) {
    auto goal = session->CurrentWinConditions()[0];
    auto sign = scene->hud->SignOf(*goal);
    ASSERT_TRUE(sign);
    int before = goal->Remaining();
    Ref<CellPosition> target;
    // There is no break, so the last matching cell is taken. The level must hold at least one
    // block of the goal's first view.
    for (auto& position : session->Grid()->globalCellPositionList())
        if (position->ContainsBlock(goal->TargetViews()[0])) target = position;
    // Fetched before the damage, which takes the block out of its cell while the view is still
    // flying.
    auto view = target->block()->view;
    target->Damage(DamageType::Match3);
    EXPECT_EQ(goal->Remaining(), before) << "still on its way";
    engine.seconds(0.4);
    ASSERT_TRUE(view);
    // The HUD is on the left, so on its way the picture has a smaller x than the cell it left.
    EXPECT_LT(view->node()->inChildren<SpriteRenderer>()->node()->position().x, target->node()->position().x);
    engine.seconds(0.6);
    EXPECT_FALSE(view) << "it is in its pool again";
    EXPECT_EQ(goal->Remaining(), before - 1);
    EXPECT_EQ(sign->count->text, std::to_string(before - 1));
}

}
