#include "tests/support/Drawing.h"

#include <gtest/gtest.h>

namespace game::simulation {

TEST(Estimates, measureTheDistanceFromTheBand) {
    Play play({{pearlCondition, 1}, {barrelCondition, 1}}, "1");
    auto estimate = [&](float first, float second) {
        play.board.winConditionProgresses = {first, second};
        play.board.estimate.reset();
        return play.simulation.getTotalEstimate(play.board);
    };
    EXPECT_EQ(estimate(0.5f, 0.5f), 0);
    EXPECT_FLOAT_EQ(estimate(0.8f, 0.1f), 0.5f);
    EXPECT_EQ(estimate(-9, 0.5f), 1);
    EXPECT_EQ(estimate(9.5f, 0.5f), 9);

    GameState other = play.board;
    for (auto [more, order] : {std::pair{0.f, 0}, {0.0000005f, 0}, {0.001f, -1}, {-0.001f, 1}}) {
        play.board.estimate = 0.5f, other.estimate = 0.5f + more;
        EXPECT_EQ(play.simulation.compareByEstimate(play.board, other), order);
    }
}

TEST(Estimates, tellWhetherGoalsAreInTheirBandsOrReached) {
    Play play({{1, 1}, {2, 1}}, "1");
    play.board.winConditionMinTargteProgress = {0.2f, 0.2f};
    play.board.winConditionMaxTargteProgress = {0.4f, 0.4f};
    play.board.winConditionProgresses = {0.2f, 0.4f};
    EXPECT_TRUE(play.simulation.isProgressInsideTargets(play.board));
    play.board.winConditionProgresses = {0.3f, 0.41f};
    EXPECT_FALSE(play.simulation.isProgressInsideTargets(play.board));
    play.board.winConditionProgresses = {0.99995f, 3};
    EXPECT_TRUE(play.simulation.isFinal(play.board));
    play.board.winConditionProgresses = {0.9f, 3};
    EXPECT_FALSE(play.simulation.isFinal(play.board));
}

TEST(Estimates, countWhatStandsInADucksWay) {
    Play play({{20, 1}}, "20\n9\n1");
    play.board.winConditionMaxTargteProgress = {0};
    auto worth = [&] { return play.simulation.getConditionEstimate(play.board, 0); };
    EXPECT_FLOAT_EQ(worth(), 0); // a wall and a cell that no move frees cost more than the duck is worth
    play.board.blockType[1][0] = 2;
    EXPECT_FLOAT_EQ(worth(), 0.6f);
    play.simulation.weights.duckSumDenominator = 10;
    EXPECT_FLOAT_EQ(worth(), 0);
}

}
