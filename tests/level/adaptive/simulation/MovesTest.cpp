#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Moves, stopAtWalls) {
    Drawing drawing({}, "2 3 1 2\n1 1 2 3");
    engine::Random random;
    EXPECT_EQ(Simulation(drawing.level, random).generatePlayerMoves(drawing.board, false).size(), 1u);
    drawing.level->cellBlockedDirections[1][2] = 1 << directionUp;
    drawing.level->cellBlockedDirections[0][2] = 1 << directionDown;
    Simulation simulation(drawing.level, random);
    EXPECT_TRUE(simulation.generatePlayerMoves(drawing.board, false).empty());
    EXPECT_TRUE(simulation.haveMoves(drawing.board)); // it doesn't look at walls
}

TEST(Moves, ofTwoMulticoloursHitEverything) {
    Play play({}, "1 2 3 9\n2 8 8 4");
    play.board.blockDecorator[1][0] = 2 * chainDamage;
    play.board.blockDecorator[1][1] = boxDamage; // out of reach
    play.simulation.doComboMove(play.board, 0, 1, 0, 2);
    EXPECT_EQ(play.board.blockType[1][0], 1);
    EXPECT_EQ(play.board.blockDecorator[1][0], chainDamage);
    EXPECT_EQ(play.board.blockDecorator[1][1], boxDamage);
    EXPECT_EQ(play.board.blockType[1][3], wallBlock);
    for (int j : {0, 1, 2, 3}) EXPECT_EQ(play.board.blockType[0][j], noBlock);
}

TEST(Moves, shufflesKeepAllBlocks) {
    Play play({}, "1 2 3 4 5 9\n1 2 3 4 5 20");
    play.board.blockDecorator[0][3] = helperDecorator;
    auto blocks = [](const GameState& board) {
        std::multiset<std::pair<int, int>> blocks;
        for (int cell = 0; cell < numCells; ++cell)
            blocks.emplace(board.blockType.cells[cell], board.blockDecorator.cells[cell]);
        return blocks;
    };
    auto shuffles = play.simulation.generateShuffles(play.board);
    ASSERT_EQ(shuffles.size(), 10u);
    for (const GameState& shuffled : shuffles) {
        EXPECT_FALSE(shuffled == play.board);
        EXPECT_EQ(blocks(shuffled), blocks(play.board));
        EXPECT_EQ(shuffled.blockType[1][5], wallBlock);
    }
}

}
