#include "tests/level/adaptive/simulation/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(GameState, isEqualInAllThatMatters) {
    Play play({{1, 3}}, "1 2");
    const GameState& board = play.board;
    GameState other = board;
    other.cellDecorator[0][0] = CARPET_DECORATOR | 1 << ICE_BEGIN_BASE;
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
        EXPECT_FALSE(VerifyStateModifications(board, changed));
    }
}

TEST(GameState, isVerifiedButForWhatChanceDecides) {
    Play play({{1, 1}}, "1 2");
    GameState real = play.board, foreseen = play.board;
    real.winConditionProgresses[0] = 1, foreseen.winConditionProgresses[0] = 1.5f; // both done
    real.blockDecorator[0][0] = foreseen.blockDecorator[0][0] = COLOR_DECORATOR;
    foreseen.blockType[0][0] = 3; // a vortex turned it
    EXPECT_TRUE(VerifyStateModifications(real, foreseen));
    foreseen.blockType[0][1] = 3;
    EXPECT_FALSE(VerifyStateModifications(real, foreseen));
    real.blockDecorator[0][1] = TORNADO_DECORATOR;
    EXPECT_TRUE(VerifyStateModifications(real, foreseen));
}

TEST(GameState, cloneForgetsTheMoveOnly) {
    Play play({{1, 1}}, "1 2");
    play.board.StoreLastMove(0, 0, 0, 1);
    play.board.lastMoveBonus = 2, play.board.currentScore = 100, play.board.estimate = 0.5f;
    play.board.inGameDuration = 0.5f, play.board.lastBlowPlagueDamaged = true;
    GameState clone = play.board.Clone();
    EXPECT_EQ(clone.GetLastMove(), (Move{255, 255, 255, 255}));
    EXPECT_EQ(clone.lastMoveBonus + clone.inGameDuration, 0);
    EXPECT_FALSE(clone.lastBlowPlagueDamaged);
    EXPECT_EQ(clone.currentScore, 100);
    EXPECT_EQ(clone.estimate, 0.5f);
    EXPECT_EQ(play.board.GetLastMove().ToString(), "(r0, c0) <-> (r0, c1)");
}

TEST(GameState, isPutRightAndWritten) {
    Play play({{1, 3}, {2, 1}}, "0 1 2 3 117");
    int decorators[] = {5 * BOX_DAMAGE, TORNADO_DECORATOR, WRECKAGE_AFTER_TORNADO_DECORATOR, PLAGUE_DECORATOR,
                        0};
    std::copy(std::begin(decorators), std::end(decorators), play.board.blockDecorator[0]);
    play.board.cellDecorator[0][1] = 3, play.board.movesToAction[0][4] = 9;
    play.board.winConditionProgresses = {0.25f, 1};
    auto rowZero = [&] {
        std::string text = play.simulation.ToString(play.board);
        return text.substr(text.find_first_not_of("# \n"));
    };
    std::string holes = "##### ##### ##### ##### ##### ##### ##### \n",
                rest = "1 OC  2 o   3 %   117  9 " + holes;
    EXPECT_EQ(rowZero(), "0 f   " + rest + "\nProgress: {0.25 1 }\n");
    play.simulation.Fix(play.board);
    EXPECT_EQ(rowZero(), "86    " + rest + "\nProgress: {0.25 1 }\n");
}

TEST(GameState, comparesEmptyCells) {
    Play play({}, ". . 1\n1 # 2");
    GameState fuller = play.board;
    fuller.blockType[1][0] = 1;
    EXPECT_TRUE(play.simulation.IsHaveEmptyCells(fuller));
    EXPECT_TRUE(play.simulation.EmptyCellsGreater(play.board, fuller));
    EXPECT_FALSE(play.simulation.EmptyCellsGreater(fuller, play.board));
    fuller.blockType[1][1] = 1;
    EXPECT_FALSE(play.simulation.IsHaveEmptyCells(fuller));
}

}
