#include "tests/level/adaptive/simulation/PlainRules.h"
#include "tests/level/adaptive/simulation/Inventor.h"

#include "level/adaptive/simulation/Simulation.h"

#include <gtest/gtest.h>

namespace game::simulation {

namespace {

// Equal in all that a rule can change, also in what == leaves out.
bool same(const GameState& a, const GameState& b) {
    return a == b && a.cellDecorator == b.cellDecorator && a.GetLastMove() == b.GetLastMove() &&
           std::ranges::equal(a.winConditionProgresses, b.winConditionProgresses) &&
           a.currentScore == b.currentScore && a.lastMoveBonus == b.lastMoveBonus &&
           a.lastBlowPlagueDamaged == b.lastBlowPlagueDamaged;
}

}

// After a change to the rules try a few hundred thousand: BOARDS=300000 build/test_level_adaptive_simulation
TEST(PlainRules, giveTheSameBoards) {
    const char* wanted = std::getenv("BOARDS");
    for (int seed = 1, boards = wanted ? std::atoi(wanted) : 2000; seed <= boards; ++seed) {
        SCOPED_TRACE(seed);
        Inventor invent(seed);
        auto level = invent.level();
        bool bombBonuses = invent.chance(50), flyThroughHoles = invent.chance(70);
        engine::Random random(seed), plainRandom(seed);
        Simulation simulation(level, random, {bombBonuses, !flyThroughHoles});
        PlainRules plain(*level, plainRandom, bombBonuses, flyThroughHoles);
        if (invent.chance(50)) // as an automatic player weighs
            simulation.weights = {.PLAGUE_PENALTY = 0.01f,
                                  .BOX_PENALTY = 0.009f,
                                  .BOMB_PENALTY = 0.05f,
                                  .DUCK_SUM_BASE = 0.1f,
                                  .DUCK_SUM_DENOMINATOR = 10};
        plain.weights = simulation.weights;

        GameState board = invent.board(*level), expected = board;
        auto text = [&](const GameState& board) { return "\n" + simulation.ToString(board); };
        for (int step = 0; step < 3; ++step) {
            GameState before = board;
            plain.Blow(expected), simulation.Blow(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            before = board;
            plain.Collapse(expected), simulation.Collapse(board);
            ASSERT_TRUE(same(expected, board)) << text(before) << text(expected) << text(board);
            ASSERT_EQ(plain.GetTotalEstimate(board), simulation.GetTotalEstimate(board)) << text(board);
        }
        ASSERT_EQ(plain.HaveMoves(board), simulation.HaveMoves(board)) << text(board);
        bool withBonus = invent.chance(50);
        auto expectedMoves = plain.GeneratePlayerMoves(board, withBonus);
        auto moves = simulation.GeneratePlayerMoves(board, withBonus);
        ASSERT_EQ(expectedMoves.size(), moves.size()) << text(board);
        for (size_t k = 0; k < moves.size(); ++k)
            ASSERT_TRUE(same(expectedMoves[k], moves[k])) << moves[k].GetLastMove().ToString() << text(board)
                                                          << text(expectedMoves[k]) << text(moves[k]);
    }
}

}
