#include "level/blocks/base/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(GridBuilder, startsWithoutMatchesAndWithSwaps) {
    for (int seed = 0; seed < 200; ++seed) {
        TestBoard board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
        EXPECT_TRUE(BlockChainDamager(board.grid, {{.Width = 3, .Height = 1}, {.Width = 1, .Height = 3}})
                        .findBlockChains()
                        .empty());
        EXPECT_TRUE(SwapSearch(*board.grid).Any());
        EXPECT_EQ(board.blocks->Busy(), 30);
    }
}

}
