/*
 * Checks what a single hit does to a cell: which layer it takes, which goal it counts for, and
 * which further damage it sets off. Each test draws a small board, puts covers and hit counts on
 * it, and calls damageCell, which changes the board and returns the side damage as flags. Progress
 * is a share of each goal, in the order in which the goals were given.
 */
#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

// Copied into a vector so that a test can compare all goals at once.
static std::vector<float> progress(const GameState& board) {
    return {board.winConditionProgresses.begin(), board.winConditionProgresses.end()};
}

TEST(Damage, takesOffEachLayerForItsGoal) {
    // One goal for each hit: the outer layer counts for boxMinCondition + 1, the inner one for
    // boxMinCondition, and only the third hit reaches the red block.
    Play play({{boxMinCondition + 1, 1}, {boxMinCondition, 1}, {1, 1}}, "1");
    play.board.blockDecorator[0][0] = 2 * boxDamage;
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 0, 0}));
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 1, 0}));
    EXPECT_EQ(play.board.blockType[0][0], 1);
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 1, 1}));
    EXPECT_EQ(play.board.blockType[0][0], noBlock);
}

TEST(Damage, makesBoxBlocksSmaller) {
    Play play({{boxMinCondition, 1}}, "84");
    // Each hit lowers the code by one, 84 to 83 to 82, and the next clears the cell. Progress is
    // read before each hit, so it must stay at 0 until the last.
    for (int left : {83, 82, 0}) {
        EXPECT_EQ(progress(play.board), std::vector<float>{0});
        play.simulation.damageCell(play.board, 0, 0);
        EXPECT_EQ(play.board.blockType[0][0], left);
    }
    EXPECT_EQ(progress(play.board), std::vector<float>{1});
}

TEST(Damage, setsOffBonusesInsteadOfCountingTheColour) {
    Play play({{1, 1}}, "1");
    play.board.blockDecorator[0][0] = helperDecorator | bomb2Decorator;
    // Both bonuses are on one block, so both flags come back together. The red block itself adds
    // nothing to the goal.
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, 0), sideDamageAround | sideDamageTarget);
    EXPECT_EQ(play.board.currentScore, 600);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
}

TEST(Damage, leavesMulticoloursAloneWhereMatchesMakeBombBlocks) {
    // The boards differ only in the first switch. With it on, the hit returns 0 and the block
    // stays.
    Play play({}, "8"), withBombs({}, "8", {true, false});
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, 0), sideDamageLeastAmount);
    EXPECT_EQ(play.board.blockType[0][0], noBlock);
    EXPECT_EQ(withBombs.simulation.damageCell(withBombs.board, 0, 0), 0);
    EXPECT_EQ(withBombs.board.blockType[0][0], multicolorBlock);
}

TEST(Damage, givesTheLastHitOnSandToWhatLiesBelow) {
    Play play({{emeraldCondition, 1}}, "90");
    play.board.blockDecorator[0][0] = earthDecorator;
    // The sand takes two hits. The first only lowers the count; the second removes the sand and
    // the emerald together, so no third hit is needed.
    play.board.movesToAction[0][0] = 2;
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), std::vector<float>{1});
    EXPECT_EQ(play.board.blockType[0][0], noBlock);
}

TEST(Damage, countsForAllFourCellsOfAnIceBucketAndFreezesABlock) {
    // Two buckets of two by two cells stand side by side, in columns 0 and 1 and in columns 2 and
    // 3. The goal wants both, so one of them gives 0.5.
    Play play({{iceBucketCondition, 2}}, "1 1 2 2 1 1\n"
                                         "126 126 126 126 3 4\n"
                                         "126 126 126 126 3 4");
    for (int row : {0, 1})
        for (int column = 0; column < 4; ++column) play.board.movesToAction[row][column] = 2;
    auto frozen = [&] {
        // Compares the whole decorator, so only blocks with a single layer of ice and nothing else
        // are counted.
        return std::ranges::count(play.board.blockDecorator.cells, 1 << iceBlockDecoratorBase);
    };
    play.simulation.damageCell(play.board, 0, 2);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
    EXPECT_EQ(frozen(), 1);
    // Another cell of the same bucket. The hits add up over its four cells, so this second one
    // finishes it and clears them all.
    play.simulation.damageCell(play.board, 1, 3);
    EXPECT_EQ(progress(play.board), std::vector<float>{0.5});
    EXPECT_EQ(frozen(), 2);
    EXPECT_EQ(play.board.blockType[1][2], noBlock);
    EXPECT_EQ(play.board.blockType[0][1], damageableIceGeneratorBlock) << "the one beside it";
    EXPECT_EQ(play.board.movesToAction[0][1], 2);
}

TEST(Damage, ignoresCellsOutsideTheBoard) {
    Play play({}, "1");
    // The first row above the board and the column left of it: both must return 0 without touching
    // the tables.
    EXPECT_EQ(play.simulation.damageCell(play.board, numRows, 0), 0);
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, -1), 0);
}

}
