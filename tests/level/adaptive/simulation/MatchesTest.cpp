#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Matches, leaveABonusByTheirShape) {
    struct {
        std::string_view rows;
        int bonus, bombBonus;
    } shapes[] = {
        {"1 1 1", 0, 0},
        {"1 1 1\n1 1 1", 0, 0},
        {"1 1 1 1", 0, bomb1Block},
        {"1 1 1 1 1", multicolorBlock, bomb2Block},
        {"1 2 3\n1 3 2\n1 1 1", 0, bomb2Block},
        {"1 1 1 1 1 1", multicolorBlock, bomb3Block},
        {"1 1 1 1 1\n2 3 1 3 2\n3 2 1 2 3", multicolorBlock, bomb4Block},
        {"1 1 1 1 1 1 1", multicolorBlock, bomb4Block},
        {"1 2 3 3 2\n1 3 2 2 3\n1 1 1 1 1", multicolorBlock, bomb2Block},
        {"2 1 3\n3 1 2 2\n1 1 1 1", 0, bomb3Block},
        {"1 1 1 1\n1 2 3 2\n1 3 2 3\n1 2 3 2", 0, bomb4Block},
    };
    for (auto& shape : shapes)
        for (bool withBombs : {false, true}) {
            Play play({}, shape.rows, {withBombs, false});
            play.simulation.blow(play.board);
            int left = 0;
            for (int block : play.board.blockType.cells)
                if (isSpecial(block)) left = block;
            EXPECT_EQ(left, withBombs ? shape.bombBonus : shape.bonus) << shape.rows;
        }
}

// It lies under one of the three, and then under all: but not under the box that they open.
TEST(Matches, takeACarpetAlong) {
    Play play({{carpetCondition, 4}}, "1 1 1 82 2");
    play.board.cellDecorator[0][0] = carpetDecorator;
    play.simulation.blow(play.board);
    EXPECT_EQ(play.board.winConditionProgresses[0], 0.5f);
    EXPECT_EQ(play.board.blockType[0][3], noBlock);
    EXPECT_FALSE(play.board.cellDecorator[0][3]);
}

// The cable goes on to the cells around it, but not farther in the same match.
TEST(Matches, leadCurrentToLamps) {
    Play play({{conductCondition, 2}}, "125 2 125 2\n1 1 1 125");
    play.board.cellDecorator[0][0] = cableDecorator;
    play.simulation.blow(play.board);
    EXPECT_EQ(play.board.winConditionProgresses[0], 0.5f);
    EXPECT_EQ(play.board.blockType[1][0], noBlock);
    EXPECT_TRUE(play.board.cellDecorator[0][1]);
    EXPECT_FALSE(play.board.cellDecorator[0][2]);
}

// A lantern takes the colour of the first match beside it, and goes with the next one of that colour.
TEST(Matches, lightLanterns) {
    Play play({{lanternCondition, 1}}, "110\n1 1 1");
    for (int color : {1, 2, 1}) {
        EXPECT_TRUE(
            play.board.haveBlock(color == 1 && play.board.blockType[1][0] == 110 ? 110 : lanternOfColor[1]));
        for (int j : {0, 1, 2}) play.board.blockType[0][j] = color;
        play.simulation.blow(play.board);
    }
    EXPECT_EQ(play.board.blockType[1][0], noBlock);
    EXPECT_EQ(play.board.winConditionProgresses[0], 1);
}

}
