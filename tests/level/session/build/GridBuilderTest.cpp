#include "level/session/build/GridBuilder.h"
#include "level/blocks/base/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(GridBuilder, startsWithoutMatchesAndWithSwaps) {
    TestBoard board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
    BlockChainDamager matches(board.grid, {{.Width = 3, .Height = 1}, {.Width = 1, .Height = 3}});
    std::set<std::string> different;
    for (int build = 0; build < 300; ++build) {
        for (auto& position : board.grid->globalCellPositionList()) destroyNow(position->node());
        GridBuilder(*board.grid, board.collapse->Generation()).Build();
        EXPECT_TRUE(matches.findBlockChains().empty()) << board.rows();
        EXPECT_TRUE(SwapSearch(matches, board.grid->currentSector()).Any()) << board.rows();
        different.insert(board.rows());
    }
    EXPECT_GT(different.size(), 290u);
}

}
