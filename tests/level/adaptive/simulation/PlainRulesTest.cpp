/*
 * Plays made-up levels through two implementations of the same rules, PlainRules and Simulation,
 * and fails where they differ. For each seed the Inventor supplies a level, the options and a
 * board; each side blows and collapses a copy of its own three times, and the copies have to match
 * after every half step. Estimates, the check for moves and the generated moves are then compared
 * on the resulting board.
 */
#include "tests/level/adaptive/simulation/PlainRules.h"
#include "tests/level/adaptive/simulation/Inventor.h"

#include "level/adaptive/simulation/Simulation.h"

#include <gtest/gtest.h>

namespace game::simulation {

namespace {

// Equal in all that a rule can change, also in what == leaves out.
bool same(const GameState& a, const GameState& b) {
    return a == b && a.cellDecorator == b.cellDecorator && a.getLastMove() == b.getLastMove() &&
           std::ranges::equal(a.winConditionProgresses, b.winConditionProgresses) &&
           a.currentScore == b.currentScore && a.lastMoveBonus == b.lastMoveBonus &&
           a.lastBlowPlagueDamaged == b.lastBlowPlagueDamaged && a.isLeftNext == b.isLeftNext;
}

}

// After a change to the rules try a few hundred thousand: BOARDS=300000 build/test_level_adaptive_simulation
TEST(PlainRules, giveTheSameBoards) {
    const char* wanted = std::getenv("BOARDS");
    // Without BOARDS 2000 seeds run. A value that atoi reads as 0 tries no board.
    for (int seed = 1, boards = wanted ? std::atoi(wanted) : 2000; seed <= boards; ++seed) {
        // The seed alone determines level, options and board, so the number in a failure is enough
        // to repeat it.
        SCOPED_TRACE(seed);
        Inventor invent(seed);
        auto level = invent.level();
        bool bombBonuses = invent.chance(50), flyThroughHoles = invent.chance(70);
        // Two generators with equal seeds, not one shared: numbers drawn by one side must not be
        // missing for the other.
        engine::Random random(seed), plainRandom(seed);
        // Simulation takes the opposite of flyThroughHoles, PlainRules the flag itself.
        Simulation simulation(level, random, {bombBonuses, !flyThroughHoles});
        PlainRules plain(*level, plainRandom, bombBonuses, flyThroughHoles);
        if (invent.chance(50)) // as an automatic player weighs
            simulation.weights = {.plaguePenalty = 0.01f,
                                  .boxPenalty = 0.009f,
                                  .bombPenalty = 0.05f,
                                  .duckSumBase = 0.1f,
                                  .duckSumDenominator = 10};
        plain.weights = simulation.weights;

        GameState board = invent.board(*level), expected = board;
        auto text = [&](const GameState& board) { return "\n" + simulation.toString(board); };
        for (int step = 0; step < 3; ++step) {
            // Kept for the failure text, since blow and collapse change their argument in place.
            GameState before = board;
            plain.blow(expected), simulation.blow(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            before = board;
            plain.collapse(expected), simulation.collapse(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            // Both estimate the same board, so a difference here comes from the estimate and not
            // from the step before.
            ASSERT_EQ(plain.getTotalEstimate(board), simulation.getTotalEstimate(board)) << text(board);
        }
        ASSERT_EQ(plain.haveMoves(board), simulation.haveMoves(board)) << text(board);
        bool withBonus = invent.chance(50);
        auto expectedMoves = plain.generatePlayerMoves(board, withBonus);
        auto moves = simulation.generatePlayerMoves(board, withBonus);
        // The sizes go first because the loop indexes both lists. The order of the moves has to
        // agree as well.
        ASSERT_EQ(expectedMoves.size(), moves.size()) << text(board);
        for (size_t k = 0; k < moves.size(); ++k)
            ASSERT_TRUE(same(expectedMoves[k], moves[k])) << moves[k].getLastMove().toString() << text(board)
                                                          << text(expectedMoves[k]) << text(moves[k]);
    }
}

}
