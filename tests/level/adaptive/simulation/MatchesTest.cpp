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
        {"1 1 1 1", 0, BOMB1_BLOCK},
        {"1 1 1 1 1", MULTICOLOR_BLOCK, BOMB2_BLOCK},
        {"1 2 3\n1 3 2\n1 1 1", 0, BOMB2_BLOCK},
        {"1 1 1 1 1 1", MULTICOLOR_BLOCK, BOMB3_BLOCK},
        {"1 1 1 1 1\n2 1 2 3 2\n3 1 3 2 3", MULTICOLOR_BLOCK, BOMB4_BLOCK},
        {"1 1 1 1 1 1 1", MULTICOLOR_BLOCK, BOMB4_BLOCK},
    };
    for (auto& shape : shapes)
        for (bool withBombs : {false, true}) {
            Play play({}, shape.rows, {withBombs, false});
            play.simulation.Blow(play.board);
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
    Play play({{SHIELD_MIN_CONDITION, 44}}, rows);
    for (int cell = 0; cell < NUM_CELLS; ++cell)
        if (play.board.blockType.cells[cell] == SHIELD_MIN) {
            play.board.blockDecorator.cells[cell] = BOX_DAMAGE;
            play.board.movesToAction.cells[cell] = 1;
        }
    play.simulation.Blow(play.board);
    EXPECT_FALSE(play.board.HaveBlock(SHIELD_MIN));
    EXPECT_NEAR(play.board.winConditionProgresses[0], 1, 1e-5);
}

}
