#include "level/session/build/GridBuilder.h"
#include "level/blocks/base/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"
#include "level/session/grid/GridShuffleOperations.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(GridBuilder, startsWithoutMatchesAndWithSwaps) {
    TestBoard board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
    BlockChainDamager matches(board.grid, {{.width = 3, .height = 1}, {.width = 1, .height = 3}});
    std::set<std::string> different;
    for (int build = 0; build < 300; ++build) {
        for (auto& position : board.grid->globalCellPositionList()) destroyNow(position->node());
        GridBuilder(*board.grid, board.collapse->generation()).build();
        EXPECT_TRUE(matches.findBlockChains().empty()) << board.rows();
        EXPECT_TRUE(SwapSearch(matches, board.grid->currentSector()).any()) << board.rows();
        different.insert(board.rows());
    }
    EXPECT_GT(different.size(), 290u);
}

TEST(GridBuilder, sectorsComeInTheOrderOfTheirNumbers) {
    std::string picture = "  o o o o o o o o o\n  o o o o o o o o o\n  o o o o o o o o o\n";
    EXPECT_EQ(TestBoard(picture).grid->sectors().size(), 1u);
    TestBoard board(picture, "sectors: 1-3,1-3 3, 4-6,1-3 1, 7-9,1-3 2\n");
    std::vector<int> firstColumns;
    for (auto& sector : board.grid->sectors()) firstColumns.push_back(sector.minCol());
    EXPECT_EQ(firstColumns, (std::vector{3, 6, 0}));
}

TEST(GridBuilder, aWallStopsSwapsFromBothSidesButNoMatch) {
    TestBoard board("  R B G\n  G R B\n  G R B\n  B R G\n", "wall: 2,2 up\n");
    EXPECT_FALSE(GridShuffleOperations::isShuffleAvailable(board.at(1, 1), board.at(1, 2)));
    EXPECT_FALSE(GridShuffleOperations::isShuffleAvailable(board.at(1, 2), board.at(1, 1)));
    EXPECT_TRUE(GridShuffleOperations::isShuffleAvailable(board.at(1, 1), board.at(1, 0)));
    BlockChainDamager matches(board.grid, {{.width = 1, .height = 3}});
    EXPECT_EQ(matches.findBlockChains().size(), 1u);
}

// Blocks that the level draws by lot for a whole group of positions.
TEST(GridBuilder, eachGroupHasABlockOfItsOwn) {
    auto level = TestBoard::readPicture("  o o o o\n  o o o o\n  o o o o\n  o o o o\n");
    std::vector<int> colours;
    for (auto& model : level->blockBank)
        if (std::static_pointer_cast<BlockModel>(model)->isBasicColored()) colours.push_back(model->id);
    for (int group = 0; group < 3; ++group) {
        level->randomBlockSettings[group] = colours;
        level->randomBlockPositions[group] = {{group, 0}, {group, 3}};
    }
    TestBoard board(level);
    std::set<int> drawn;
    for (int group = 0; group < 3; ++group) {
        EXPECT_EQ(board.block(group, 0)->blockModel, board.block(group, 3)->blockModel);
        drawn.insert(board.block(group, 0)->blockModel->id);
    }
    EXPECT_EQ(drawn.size(), 3u);
}

}
