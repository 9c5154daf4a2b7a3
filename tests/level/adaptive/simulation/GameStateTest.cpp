#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(GameState, isEqualInAllThatMatters) {
    Play play({{1, 3}}, "1 2");
    const GameState& board = play.board;
    GameState other = board;
    other.cellDecorator[0][0] = carpetDecorator | 1 << iceBeginBase;
    other.winConditionProgresses[0] += 0.00005f;
    other.currentScore = 7;
    EXPECT_TRUE(board == other);

    for (auto change : std::initializer_list<void (*)(GameState&)>{
             [](GameState& b) { b.cellDecorator[0][0] = 1; }, [](GameState& b) { b.blockType[0][1] = 3; },
             [](GameState& b) { b.blockDecorator[0][1] = 1; },
             [](GameState& b) { b.movesToAction[0][1] = 1; },
             [](GameState& b) { b.winConditionProgresses[0] = 0.01f; }}) {
        GameState changed = board;
        change(changed);
        EXPECT_FALSE(board == changed);
        EXPECT_FALSE(verifyStateModifications(board, changed));
    }
}

TEST(GameState, isVerifiedButForWhatChanceDecides) {
    Play play({{1, 1}}, "1 2");
    GameState real = play.board, foreseen = play.board;
    real.winConditionProgresses[0] = 1, foreseen.winConditionProgresses[0] = 1.5f; // both done
    real.blockDecorator[0][0] = foreseen.blockDecorator[0][0] = colorDecorator;
    foreseen.blockType[0][0] = 3; // a vortex turned it
    EXPECT_TRUE(verifyStateModifications(real, foreseen));
    foreseen.blockType[0][1] = 3;
    EXPECT_FALSE(verifyStateModifications(real, foreseen));
    real.blockDecorator[0][1] = tornadoDecorator;
    EXPECT_TRUE(verifyStateModifications(real, foreseen));
}

TEST(GameState, cloneForgetsTheMoveOnly) {
    Play play({{1, 1}}, "1 2");
    play.board.storeLastMove(0, 0, 0, 1);
    play.board.lastMoveBonus = 2, play.board.currentScore = 100, play.board.estimate = 0.5f;
    play.board.inGameDuration = 0.5f, play.board.lastBlowPlagueDamaged = true;
    GameState clone = play.board.clone();
    EXPECT_EQ(clone.getLastMove(), (Move{255, 255, 255, 255}));
    EXPECT_EQ(clone.lastMoveBonus + clone.inGameDuration, 0);
    EXPECT_FALSE(clone.lastBlowPlagueDamaged);
    EXPECT_EQ(clone.currentScore, 100);
    EXPECT_EQ(clone.estimate, 0.5f);
    EXPECT_EQ(play.board.getLastMove().toString(), "(r0, c0) <-> (r0, c1)");
}

TEST(GameState, isPutRightAndWritten) {
    Play play({{1, 3}, {2, 1}}, "0 1 2 3 117");
    int decorators[] = {5 * boxDamage, tornadoDecorator, wreckageAfterTornadoDecorator, plagueDecorator, 0};
    std::copy(std::begin(decorators), std::end(decorators), play.board.blockDecorator[0]);
    play.board.cellDecorator[0][1] = 3, play.board.movesToAction[0][4] = 9;
    play.board.winConditionProgresses = {0.25f, 1};
    auto rowZero = [&] {
        std::string text = play.simulation.toString(play.board);
        return text.substr(text.find_first_not_of("# \n"));
    };
    std::string holes = "##### ##### ##### ##### ##### ##### ##### \n",
                rest = "1 OC  2 o   3 %   117  9 " + holes;
    EXPECT_EQ(rowZero(), "0 f   " + rest + "\nProgress: {0.25 1 }\n");
    play.simulation.fix(play.board);
    EXPECT_EQ(rowZero(), "86    " + rest + "\nProgress: {0.25 1 }\n");
}

TEST(GameState, comparesEmptyCells) {
    Play play({}, ". . 1\n1 # 2");
    GameState fuller = play.board;
    fuller.blockType[1][0] = 1;
    EXPECT_TRUE(play.simulation.isHaveEmptyCells(fuller));
    EXPECT_TRUE(play.simulation.emptyCellsGreater(play.board, fuller));
    EXPECT_FALSE(play.simulation.emptyCellsGreater(fuller, play.board));
    fuller.blockType[1][1] = 1;
    EXPECT_FALSE(play.simulation.isHaveEmptyCells(fuller));
}

}
