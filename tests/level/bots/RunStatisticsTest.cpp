/*
 * Checks the counts and averages taken from a set of passes, first with wins, losses and an error
 * mixed, then with some of these kinds missing. The passes are written by hand and wrapped by
 * statisticsOf, which gives each set one win condition of 30. The last test is about cloning a
 * rule model instead.
 */
#include "level/bots/RunStatistics.h"

#include "level/adaptive/simulation/Codes.h"
#include "level/spare/AdaptiveRuleModels.h"

#include <gtest/gtest.h>

namespace game {

static RunStatistics statisticsOf(std::vector<PassStatistics> passes) {
    // The size is read before the passes are moved away, as a braced list is evaluated in the
    // order written.
    return {.totalPasses = int(passes.size()),
            .winConditionTargets = {simulation::emeraldCondition},
            .winConditionDenominators = {30},
            .passStatistics = std::move(passes)};
}

TEST(RunStatistics, countWinsLossesAndErrorsApart) {
    auto run = statisticsOf({{.isWin = true, .score = 10, .moves = 7, .winConditionProgresses = {1}},
                             {.isWin = true, .score = 5, .moves = 8, .winConditionProgresses = {1}},
                             {.score = 1, .moves = 20, .winConditionProgresses = {0.5f}},
                             {.score = 1, .moves = 25, .winConditionProgresses = {0.25f}},
                             {.isError = true, .errors = {"broken", "twice"}, .score = 99}});
    EXPECT_EQ(run.winPasses(), 2);
    EXPECT_EQ(run.losePasses(), 2);
    EXPECT_EQ(run.errorPasses(), 1);
    EXPECT_EQ(run.errors().size(), 2u);
    EXPECT_EQ(run.averageMovesOnWinPasses(), 7.5);
    EXPECT_EQ(run.averageScoresOnWinPasses(), 7.5);
    // (10 + 5 + 1 + 1) / 4 = 4.25, so the 99 of the failed pass is left out.
    EXPECT_EQ(run.averageScores(), 4.25);
    // Progress is a share of the denominator: (0.5 + 0.25) / 2 * 30 = 11.25.
    EXPECT_EQ(run.getAverageWinConditionProgressOnLosePasses(0), 11.25);
    EXPECT_EQ(run.getWinConditionName(0), "emeraldBlockView");
}

TEST(RunStatistics, sayWhatTheyCanWithoutWinsOrLosses) {
    auto lost = statisticsOf(
        {{.moves = 20, .winConditionProgresses = {0}}, {.moves = 25, .winConditionProgresses = {0}}});
    // With no win to go by, the answer comes from the lost passes and is not 0.
    EXPECT_EQ(lost.averageMovesOnWinPasses(), 20);
    auto won = statisticsOf({{.isWin = true, .moves = 3}});
    // Nothing was lost, so the progress counts as complete.
    EXPECT_EQ(won.getAverageWinConditionProgressOnLosePasses(0), 30);
    for (auto& none : {statisticsOf({}), statisticsOf({{.isError = true}})}) {
        EXPECT_EQ(none.averageMovesOnWinPasses(), 0);
        EXPECT_EQ(none.averageScores(), 0);
        EXPECT_EQ(none.getAverageWinConditionProgressOnLosePasses(0), 0);
    }
}

TEST(AdaptiveRuleModels, copiesAreTheirOwn) {
    MovesAdaptiveRuleModel rule;
    rule.movesAmount = {"3"};
    auto copy = std::dynamic_pointer_cast<MovesAdaptiveRuleModel>(rule.clone());
    copy->movesAmount[0] = "4";
    EXPECT_EQ(rule.movesAmount[0], "3");
}

}
