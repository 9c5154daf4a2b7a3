/*
 * Checks that simulations on two threads give the same results as when they run one after the
 * other. play turns a seed into a text of 50 boards and makes its level, generator and simulation
 * itself, so a difference points to state shared outside it.
 */
#include "tests/level/adaptive/simulation/Inventor.h"

#include "level/adaptive/simulation/Simulation.h"

#include <gtest/gtest.h>
#include <thread>

namespace game::simulation {

// Plays a made-up level for a while, always with the move that looks best.
static std::string play(int seed) {
    Inventor invent(seed);
    auto level = invent.level();
    engine::Random random(seed);
    Simulation simulation(level, random);
    // Seeds 1 and 2 weigh with 0.01 and 0.02, so the two threads don't even share their weights.
    simulation.weights.plaguePenalty = 0.01f * seed;
    GameState board = invent.board(*level);
    std::string story;
    for (int step = 0; step < 50; ++step) {
        auto moves = simulation.generatePlayerMoves(board, true);
        // The result of min_element is dereferenced at once, so it needs a candidate; shuffles
        // stand in when there is no move.
        if (moves.empty()) moves = simulation.generateShuffles(board);
        board = *std::ranges::min_element(moves, {},
                                          [&](GameState& move) { return simulation.getTotalEstimate(move); });
        simulation.collapse(board);
        // Fills the holes that are left after the collapse, so that the next step starts from a
        // full board.
        for (uint8_t& block : board.blockType.cells)
            if (block == noBlock) block = random.range(1, 6);
        simulation.processVortexes(board), simulation.processPlague(board);
        story += simulation.toString(board);
    }
    return story;
}

TEST(Searches, doNotDisturbEachOtherOnTwoThreads) {
    std::string first = play(1), second = play(2), firstBeside, secondBeside;
    // If both seeds told the same story, a mix-up between the threads couldn't show.
    EXPECT_NE(first, second);
    std::thread beside([&] { firstBeside = play(1); });
    secondBeside = play(2);
    // firstBeside may be read only after the join.
    beside.join();
    EXPECT_EQ(firstBeside, first);
    EXPECT_EQ(secondBeside, second);
}

}
