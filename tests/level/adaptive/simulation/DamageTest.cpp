#include "tests/support/Drawing.h"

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

TEST(Damage, givesTheLastHitOnSandToWhatLiesBelow) {
    Play play({{emeraldCondition, 1}}, "90");
    play.board.blockDecorator[0][0] = earthDecorator;
    play.board.movesToAction[0][0] = 2;
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), std::vector<float>{0});
    play.simulation.damageCell(play.board, 0, 0);
    EXPECT_EQ(progress(play.board), std::vector<float>{1});
    EXPECT_EQ(play.board.blockType[0][0], noBlock);
}

TEST(Damage, ignoresCellsOutsideTheBoard) {
    Play play({}, "1");
    EXPECT_EQ(play.simulation.damageCell(play.board, numRows, 0), 0);
    EXPECT_EQ(play.simulation.damageCell(play.board, 0, -1), 0);
}

}
