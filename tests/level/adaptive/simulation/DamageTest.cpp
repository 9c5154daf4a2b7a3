#include "tests/level/adaptive/simulation/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

static std::vector<float> progress(const GameState& board) {
    return {board.winConditionProgresses.begin(), board.winConditionProgresses.end()};
}

TEST(Damage, takesOffEachLayerForItsGoal) {
    Play play({{BOX_MIN_CONDITION + 1, 1}, {BOX_MIN_CONDITION, 1}, {1, 1}}, "1");
    play.board.blockDecorator[0][0] = 2 * BOX_DAMAGE;
    play.simulation.DamageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 0, 0}));
    play.simulation.DamageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 1, 0}));
    EXPECT_EQ(play.board.blockType[0][0], 1);
    play.simulation.DamageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), (std::vector<float>{1, 1, 1}));
    EXPECT_EQ(play.board.blockType[0][0], NO_BLOCK);
}

TEST(Damage, makesBoxBlocksSmaller) {
    Play play({{BOX_MIN_CONDITION, 1}}, "84");
    for (int left : {83, 82, 0}) {
        EXPECT_EQ(progress(play.board), std::vector<float>{0});
        play.simulation.DamageCell(play.board, 0, 0);
        EXPECT_EQ(play.board.blockType[0][0], left);
    }
    EXPECT_EQ(progress(play.board), std::vector<float>{1});
}

TEST(Damage, setsOffBonusesInsteadOfCountingTheColour) {
    Play play({{1, 1}}, "1");
    play.board.blockDecorator[0][0] = HELPER_DECORATOR | BOMB2_DECORATOR;
    EXPECT_EQ(play.simulation.DamageCell(play.board, 0, 0), SIDE_DAMAGE_AROUND | SIDE_DAMAGE_TARGET);
    EXPECT_EQ(play.board.currentScore, 600);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
}

TEST(Damage, leavesMulticoloursAloneWhereMatchesMakeBombBlocks) {
    Play play({}, "8"), withBombs({}, "8", {true, false});
    EXPECT_EQ(play.simulation.DamageCell(play.board, 0, 0), SIDE_DAMAGE_LEAST_AMOUNT);
    EXPECT_EQ(play.board.blockType[0][0], NO_BLOCK);
    EXPECT_EQ(withBombs.simulation.DamageCell(withBombs.board, 0, 0), 0);
    EXPECT_EQ(withBombs.board.blockType[0][0], MULTICOLOR_BLOCK);
}

TEST(Damage, collectsMarksWhereTheyAreWanted) {
    Play marks({{MARK_CONDITION_MIN, 1}}, "1"), jelly({{1, 1}}, "1");
    marks.board.blockDecorator[0][0] = jelly.board.blockDecorator[0][0] = 1 << MARK_DECORATOR_BASE;
    marks.simulation.DamageCell(marks.board, 0, 0);
    EXPECT_EQ(progress(marks.board), std::vector<float>{1});
    EXPECT_EQ(marks.board.blockType[0][0], NO_BLOCK);
    jelly.simulation.DamageCell(jelly.board, 0, 0);
    EXPECT_EQ(jelly.board.blockType[0][0], 1);
}

TEST(Damage, laysCarpetBesideCarpetOnBareCells) {
    for (int ice : {0, 2}) {
        Play play({{CARPET_CONDITION, 1}}, "1 1");
        play.board.cellDecorator[0][0] = CARPET_DECORATOR;
        play.board.cellDecorator[0][1] = ice;
        play.simulation.DamageCell(play.board, 0, 1);
        EXPECT_EQ(progress(play.board)[0], ice ? 0 : 1);
    }
}

TEST(Damage, ignoresCellsOutsideTheBoard) {
    Play play({}, "1");
    EXPECT_EQ(play.simulation.DamageCell(play.board, NUM_ROWS, 0), 0);
    EXPECT_EQ(play.simulation.DamageCell(play.board, 0, -1), 0);
}

}
