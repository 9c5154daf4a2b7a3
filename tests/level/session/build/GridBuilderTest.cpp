/*
 * Builds boards from small text pictures and checks what grid building leaves behind: a random
 * fill, the order of sectors, walls, blocks drawn for groups of positions, and the order of
 * extensions. Two extensions append to one shared string while a board is built, so that string
 * shows when each ran and what it met. The last test clears it first, because boards built earlier
 * may have written to it.
 */
#include "level/session/build/GridBuilder.h"
#include "level/board/GridBuilderExtension.h"
#include "level/board/GridShuffleOperations.h"
#include "level/matching/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Each writes down what it finds when it is built.
std::string built;
// Counts cells and blocks at the moment it runs, so its text shows the phase of the build as well
// as its place in the order.
class Ivy : public GridBuilderExtension {
public:
    void build(const InGameModel&) override {
        auto& positions = grid()->globalCellPositionList();
        auto blocks = std::ranges::count_if(positions, [](auto& one) { return bool(one->block()); });
        built += " ivy on " + std::to_string(std::ranges::count_if(positions, &CellPosition::hasCell)) +
                 " cells and " + std::to_string(blocks) + " blocks";
    }
    static void describe(Describe<Ivy>&);
};
class Conveyer : public GridBuilderExtension {
public:
    void build(const InGameModel&) override { built += " conveyer"; }
    static void describe(Describe<Conveyer>&);
};
// Ivy is described first but has the higher place, 109 against 101. The last test expects conveyer
// before ivy, so building in the order of description would fail it.
DESCRIBE(Ivy) { d.base<GridBuilderExtension>().tag("place", "109"); }
DESCRIBE(Conveyer) { d.base<GridBuilderExtension>().tag("place", "101"); }

}

TEST(GridBuilder, startsWithoutMatchesAndWithSwaps) {
    TestBoard board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
    BlockChainDamager matches(board.grid, {{.width = 3, .height = 1}, {.width = 1, .height = 3}});
    std::set<std::string> different;
    for (int build = 0; build < 300; ++build) {
        // The same grid is filled 300 times, so the blocks of the last round must be gone before
        // the builder runs again.
        for (auto& position : board.grid->globalCellPositionList()) destroyNow(position->node());
        GridBuilder(*board.grid, board.collapse->generation()).build();
        EXPECT_TRUE(matches.findBlockChains().empty()) << board.rows();
        EXPECT_TRUE(SwapSearch(matches, board.grid->currentSector()).any()) << board.rows();
        different.insert(board.rows());
    }
    // The set keeps each picture once, so at most nine of the 300 may repeat. A builder that
    // always gave one good picture would pass the checks above but not this one.
    EXPECT_GT(different.size(), 290u);
}

TEST(GridBuilder, sectorsComeInTheOrderOfTheirNumbers) {
    std::string picture = "  o o o o o o o o o\n  o o o o o o o o o\n  o o o o o o o o o\n";
    EXPECT_EQ(TestBoard(picture).grid->sectors().size(), 1u);
    // Columns count from 1 here and from 0 in minCol. Number 1 has columns 4-6 and so begins at 3,
    // number 2 at 6, number 3 at 0.
    TestBoard board(picture, "sectors: 1-3,1-3 3, 4-6,1-3 1, 7-9,1-3 2\n");
    std::vector<int> firstColumns;
    for (auto& sector : board.grid->sectors()) firstColumns.push_back(sector.minCol());
    EXPECT_EQ(firstColumns, (std::vector{3, 6, 0}));
}

TEST(GridBuilder, aWallStopsSwapsFromBothSidesButNoMatch) {
    // The wall's 2,2 is at(1, 1), and up leads to at(1, 2). The middle column has R in rows 0 to 2
    // from the bottom, so the wall cuts through a match.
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
        // Group 1, for example, owns {1, 0} and {1, 3}, and may draw from the same colours as the
        // others.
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

TEST(GridBuilder, extensionsAreBuiltInTheirOrderBetweenGroundAndBlocks) {
    built.clear();
    TestBoard board("  R G\n  G R\n");
    EXPECT_EQ(built, " conveyer ivy on 4 cells and 0 blocks");
}

}
