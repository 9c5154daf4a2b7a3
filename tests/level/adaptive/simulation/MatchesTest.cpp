#include "tests/level/adaptive/simulation/Drawing.h"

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
        {"1 1 1 1 1\n2 1 2 3 2\n3 1 3 2 3", multicolorBlock, bomb4Block},
        {"1 1 1 1 1 1 1", multicolorBlock, bomb4Block},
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

// Shields under a box are hit twice by a match of their colour: for the box and for themselves. Here that makes more
// hits in one pass than the board has cells.
TEST(Matches, hitCoveredShieldsOfTheirColourTwice) {
    std::string colors = "1 1 1 1 1 1 1 1 1 1 1 1", shields = "1 70 70 70 70 70 70 70 70 70 70 70",
                rows = colors;
    for (int k = 0; k < 4; ++k) rows += "\n" + shields + "\n" + colors;
    Play play({{shieldMinCondition, 44}}, rows);
    for (int cell = 0; cell < numCells; ++cell)
        if (play.board.blockType.cells[cell] == shieldMin) {
            play.board.blockDecorator.cells[cell] = boxDamage;
            play.board.movesToAction.cells[cell] = 1;
        }
    play.simulation.blow(play.board);
    EXPECT_FALSE(play.board.haveBlock(shieldMin));
    EXPECT_NEAR(play.board.winConditionProgresses[0], 1, 1e-5);
}

}
