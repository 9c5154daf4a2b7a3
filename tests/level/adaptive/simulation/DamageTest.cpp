#include "tests/level/adaptive/simulation/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

static std::vector<float> progress(const GameState& board) {
    return {board.winConditionProgresses.begin(), board.winConditionProgresses.end()};
}

TEST(Damage, takesOffEachLayerForItsGoal) {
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
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, 0), sideDamageAround | sideDamageTarget);
    EXPECT_EQ(play.board.currentScore, 600);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
}

TEST(Damage, leavesMulticoloursAloneWhereMatchesMakeBombBlocks) {
    Play play({}, "8"), withBombs({}, "8", {true, false});
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, 0), sideDamageLeastAmount);
    EXPECT_EQ(play.board.blockType[0][0], noBlock);
    EXPECT_EQ(withBombs.simulation.damageCell(withBombs.board, 0, 0), 0);
    EXPECT_EQ(withBombs.board.blockType[0][0], multicolorBlock);
}

TEST(Damage, collectsMarksWhereTheyAreWanted) {
    Play marks({{markConditionMin, 1}}, "1"), jelly({{1, 1}}, "1");
    marks.board.blockDecorator[0][0] = jelly.board.blockDecorator[0][0] = 1 << markDecoratorBase;
    marks.simulation.damageCell(marks.board, 0, 0);
    EXPECT_EQ(progress(marks.board), std::vector<float>{1});
    EXPECT_EQ(marks.board.blockType[0][0], noBlock);
    jelly.simulation.damageCell(jelly.board, 0, 0);
    EXPECT_EQ(jelly.board.blockType[0][0], 1);
}

TEST(Damage, laysCarpetBesideCarpetOnBareCells) {
    for (int ice : {0, 2}) {
        Play play({{carpetCondition, 1}}, "1 1");
        play.board.cellDecorator[0][0] = carpetDecorator;
        play.board.cellDecorator[0][1] = ice;
        play.simulation.damageCell(play.board, 0, 1);
        EXPECT_EQ(progress(play.board)[0], ice ? 0 : 1);
    }
}

TEST(Damage, ignoresCellsOutsideTheBoard) {
    Play play({}, "1");
    EXPECT_EQ(play.simulation.damageCell(play.board, numRows, 0), 0);
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, -1), 0);
}

}
