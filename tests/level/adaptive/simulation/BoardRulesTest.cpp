/*
 * Checks the rules that change a drawn board between moves: vortexes, tornados, plague and bombs.
 * Each test draws a single row, sets the decorators by hand, and calls one step of the simulation,
 * which changes the board in place. Neighbours are chosen so that only one outcome is possible, or
 * the step is repeated to see all of them.
 */
#include "tests/support/Drawing.h"

#include "engine/base/Error.h"

#include <gtest/gtest.h>

namespace game::simulation {

static int vortex(std::initializer_list<int> colors) {
    int bits = 0;
    // One bit for each colour: {2, 5} sets the bits colorBase + 1 and colorBase + 4.
    for (int color : colors) bits |= 1 << (colorBase + color - 1);
    return bits;
}

TEST(BoardRules, vortexesChangeTheirBlock) {
    Play play({}, "1 2 5 1");
    play.board.blockDecorator[0][0] = vortex({3});
    play.board.blockDecorator[0][1] = play.board.blockDecorator[0][2] = vortex({2, 5});
    // The block takes one of the colours other than its own, so a 1 here becomes 2 or 5 by chance,
    // and 50 runs on fresh copies should show both. With two colours the block simply changes to
    // the other.
    play.board.blockDecorator[0][3] = vortex({1, 2, 5});
    std::set<int> seen;
    for (int k = 0; k < 50; ++k) {
        GameState next = play.board;
        play.simulation.processVortexes(next);
        EXPECT_EQ(next.blockType[0][0], 3);
        EXPECT_EQ(next.blockType[0][1], 5);
        EXPECT_EQ(next.blockType[0][2], 2);
        seen.insert(next.blockType[0][3]);
    }
    EXPECT_EQ(seen, (std::set{2, 5}));
}

TEST(BoardRules, tornadosMoveOnAndLeaveWreckage) {
    Play play({}, "1 2 9");
    play.board.blockDecorator[0][0] = tornadoDecorator;
    play.board.blockDecorator[0][1] = 1 << markDecoratorBase;
    // The 9 at the end takes no part, and the tornado has just one neighbour to go to. The mark
    // there stays, so the tornado is tested as a bit.
    play.simulation.processTornados(play.board);
    EXPECT_EQ(play.board.blockDecorator[0][0], wreckageAfterTornadoDecorator);
    EXPECT_TRUE(play.board.blockDecorator[0][1] & tornadoDecorator);
    play.simulation.processTornados(play.board); // back, now that the wreckage is gone
    EXPECT_EQ(play.board.blockDecorator[0][0], tornadoDecorator);

    // The chain closes the only way out, and a tornado that can't move throws instead of staying.
    play.board.blockDecorator[0][1] = chainDamage;
    EXPECT_THROW(play.simulation.processTornados(play.board), engine::Error);
}

TEST(BoardRules, plagueSpreadsUnlessSomeWasHit) {
    // The plague has the 9 on one side, which it can't take, so it can spread only to the right.
    // It goes one cell in a turn, so the last block stays free.
    Play play({}, "9 1 2 1");
    play.board.blockDecorator[0][1] = plagueDecorator;
    play.board.lastBlowPlagueDamaged = true;
    play.simulation.processMovingElements(play.board);
    EXPECT_EQ(play.board.blockDecorator[0][2], 0);
    play.board.lastBlowPlagueDamaged = false;
    play.simulation.processMovingElements(play.board);
    EXPECT_EQ(play.board.blockDecorator[0][0], 0);
    EXPECT_EQ(play.board.blockDecorator[0][2], plagueDecorator);
    EXPECT_EQ(play.board.blockDecorator[0][3], 0);
}

TEST(BoardRules, theFirstBombThatRunsOutEndsTheCount) {
    Play play({}, "1 1 1");
    for (int j = 0; j < 3; ++j) play.board.blockDecorator[0][j] = bombDecorator;
    // The bombs count down from the left: 2 becomes 1, then 1 becomes 0 and the step ends with
    // true. The third is never reached and keeps its 1.
    play.board.movesToAction[0][0] = 2, play.board.movesToAction[0][1] = play.board.movesToAction[0][2] = 1;
    EXPECT_TRUE(play.simulation.processMovingElements(play.board));
    EXPECT_EQ(play.board.movesToAction[0][0], 1);
    EXPECT_EQ(play.board.movesToAction[0][1], 0);
    EXPECT_EQ(play.board.movesToAction[0][2], 1);
}

}
