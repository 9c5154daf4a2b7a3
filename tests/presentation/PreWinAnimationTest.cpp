/*
 * Runs the three animations that clear the board before the win show, each on a small board
 * written as text. hideIngameParts() starts the animation and returns how many seconds it takes;
 * the tests then let time pass and look at scales and positions on the way and at the end.
 */
#include "presentation/scenarios/HopPreWinAnimation.h"
#include "presentation/scenarios/ScalePreWinAnimation.h"
#include "presentation/spare/FlushPreWinAnimation.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(PreWinAnimationTest, theBoardShrinksInRings) {
    TestBoard board("  R G B Y\n  G B Y R\n  B Y R G\n");
    auto animation = SceneNode::create("Animation")->add<ScalePreWinAnimation>();
    // On 4 by 3 cells the middle is (1, 1) and (2, 1), and the other ten cells form the one ring
    // around it. At 0.35 seconds the middle is gone and the ring still shrinking, at 0.45 the far
    // corner is gone too.
    EXPECT_DOUBLE_EQ(animation->hideIngameParts(), 0.4) << "the middle, and one ring";
    auto size = [&](int column, int row) { return board.at(column, row).node()->localScale().x; };
    board.engine.seconds(0.35);
    EXPECT_EQ(size(1, 1), 0);
    EXPECT_EQ(size(2, 1), 0);
    EXPECT_GT(size(0, 1), 0);
    EXPECT_GT(size(1, 0), 0);
    board.engine.seconds(0.1);
    EXPECT_EQ(size(3, 2), 0);
}

TEST(PreWinAnimationTest, theBlocksHopOffInHalfASecond) {
    TestBoard board("  R G B Y\n  G x Y R\n  B Y R G\n");
    auto animation = SceneNode::create("Animation")->add<HopPreWinAnimation>();
    EXPECT_LE(animation->hideIngameParts(), 0.5);
    // No time has passed since the start, so this is still the height at rest.
    float height = board.block(0, 0)->node()->position().y;
    board.engine.seconds(0.1);
    EXPECT_GT(board.block(0, 0)->node()->position().y, height);
    board.engine.seconds(0.2);
    for (auto& position : board.grid->globalCellPositionList())
        EXPECT_EQ(position->block()->node()->localScale().x, 0);
}

TEST(PreWinAnimationTest, aWaveTakesTheBlocksAlong) {
    TestBoard board("  R G\n  # B\n  B G\n");
    auto animation = SceneNode::create("Animation")->add<FlushPreWinAnimation>();
    // From the bottom up the left column holds the blue block, the rock and the red one. The blue
    // one rises, the red one at the top drifts to the right, and the rock between them stays.
    auto blue = board.block(0, 0)->node(), rock = board.block(0, 1)->node(), red = board.block(0, 2)->node();
    Vec3 from = blue->position(), top = red->position(), still = rock->position();
    EXPECT_DOUBLE_EQ(animation->hideIngameParts(), 3);
    board.engine.seconds(0.95);
    EXPECT_NEAR(blue->position().y, from.y + animation->dy, 0.6);
    EXPECT_EQ(blue->position().x, from.x);
    EXPECT_GT(red->position().x, top.x);
    EXPECT_EQ(rock->position(), still);
    board.engine.seconds(0.1);
    // Only 1.05 seconds have gone by of the 3 that were announced, yet the whole grid has already
    // been moved away.
    EXPECT_GT(board.grid->node()->position().y, 1000) << "out of sight";
}

}
