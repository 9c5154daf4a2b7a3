/*
 * Checks when matches are made without a swap: the processor is called before each frame, and a
 * line counts as matched once its middle block is gone. Falling blocks and requested delays can
 * hold it back.
 */
#include "level/matching/MatchesProcessor.h"

#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class MatchesProcessorTest : public testing::Test {
protected:
    // The bottom row is a ready line of three reds. Above its left end stands another red, above
    // its middle a blue one.
    explicit MatchesProcessorTest()
        : board("  G R B G\n  R B G B\n  R R R G\n"),
          matches(board.grid, {{.width = 3, .height = 1}, {.width = 1, .height = 3}}),
          processor(0.125, board.grid, matches) {}
    bool isMatchedAfter(int frames) {
        for (int i = 0; i < frames; ++i) {
            processor.doAutoMatches();
            board.engine.frames(1);
        }
        return !board.block(1, 0);
    }

    // The order matters: the damager is built from the board's grid, and the processor from both.
    TestBoard board;
    BlockChainDamager matches;
    MatchesProcessor processor;
};

}

TEST_F(MatchesProcessorTest, aLineWaitsForWhatFallsIntoItInItsColour) {
    board.block(0, 1)->setIsCollapsing(true);
    EXPECT_FALSE(isMatchedAfter(20));
    EXPECT_FALSE(processor.gridAnalyzed()) << "it looks again";
    board.block(0, 1)->setIsCollapsing(false);
    EXPECT_TRUE(isMatchedAfter(20));
}

TEST_F(MatchesProcessorTest, otherColoursDontHoldItBack) {
    board.block(1, 1)->setIsCollapsing(true);
    EXPECT_TRUE(isMatchedAfter(1));
}

// The shorter request must not cut the longer one down, so 31 frames pass without a match. The
// second delay is given in frames: nothing after 9 more, a match within the next 3.
TEST_F(MatchesProcessorTest, delaysOnlyGrow) {
    processor.delayAutoMatches(0.5);
    processor.delayAutoMatches(0.25);
    EXPECT_FALSE(isMatchedAfter(31));
    processor.delayAutoMatchesFrames(10);
    EXPECT_FALSE(isMatchedAfter(9));
    EXPECT_TRUE(isMatchedAfter(3));
}

}
