/*
 * Checks which figures are found in chains of one colour and what is left after they are
 * destroyed. Most tests build a board from a picture, let BlockChainDamager search it with a table
 * of figures and hand the result to tryDestroyBlockChains, whose effects are complete after some
 * frames. The small table here serves for questions of shape, the table of the cycle controller
 * for bonuses. Trying out a swap is checked one level lower, on the finder of connected
 * components.
 */
#include "level/matching/BlockChainDamager.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Lines of five, angles, lines of four, of three.
const std::vector<ShuffleFigureModel> baseTable{{0, 1, 5}, {0, 5, 1}, {1, 3, 3}, {2, 1, 4},
                                                {2, 4, 1}, {3, 1, 3}, {3, 3, 1}};

// Gives the bounds of the figure and not its number of places: an angle is "3x3" though it covers
// five.
std::string sizeOf(const ShuffleFigure& figure) {
    return std::to_string(figure.figureModel->width) + "x" + std::to_string(figure.figureModel->height);
}

}

TEST(Match, theLargestFigureCounts) {
    struct Case {
        const char* picture;
        const char* figure;
        size_t size;
    } cases[] = {
        {"  R R R B\n  G B G B\n", "3x1", 3},
        {"  R R R R\n  G B G B\n", "4x1", 4},
        {"  R R R R R\n  G B G B G\n", "5x1", 5},
        {"  R R R\n  R B G\n  R G B\n", "3x3", 5}, // the corner counts once
        {"  R R B\n  R R G\n", "", 0},
        {"  R R R\n  R G B\n", "3x1", 3}, // what hangs on a line isn't a part of it
    };
    for (auto& one : cases) {
        TestBoard board(one.picture);
        auto figures = BlockChainDamager(board.grid, baseTable).findBlockChains();
        // The first character of an empty string is the terminating zero, so an empty name expects
        // no figure at all.
        ASSERT_EQ(figures.size(), *one.figure ? 1 : 0) << one.picture;
        if (figures.empty()) continue;
        EXPECT_EQ(sizeOf(figures[0]), one.figure) << one.picture;
        EXPECT_EQ(figures[0].cellPositions.size(), one.size) << one.picture;
    }
}

TEST(Match, bonusesGoByTheShape) {
    // Arms that cross share one place. Four across and three down give 4 + 3 - 1 = 6, four and
    // four give 7, and so do five and three. In the last picture the red block in the lower right
    // corner touches no other red one and isn't counted.
    struct Case {
        const char* picture;
        const char* bonus;
        size_t size;
    } cases[] = {
        {"  R R R\n  G B G\n", "", 3},
        {"  R R R R\n  G B G B\n", "fireworkBlockView", 4},
        {"  R R R\n  R B G\n  R G B\n", "bigBombBlockView", 5},
        {"  R R R R\n  G R G B\n  B R B G\n", "tntBombBlockView", 6},
        {"  R R R R\n  R B G B\n  R G B G\n  R B G B\n", "bigTntBombBlockView", 7},
        {"  R R R R R\n  G B R B G\n  G B R B R\n", "bigTntBombBlockView", 7},
    };
    for (auto& one : cases) {
        TestBoard board(one.picture);
        auto figures =
            BlockChainDamager(board.grid, FMInGameCycleController::figureModels()).findBlockChains();
        ASSERT_EQ(figures.size(), 1) << one.picture;
        // A figure without views leaves no bonus, which the table writes as an empty string.
        auto& views = figures[0].figureModel->blockGenerationRule.views;
        EXPECT_EQ(views.empty() ? "" : views[0], one.bonus) << one.picture;
        EXPECT_EQ(figures[0].cellPositions.size(), one.size) << one.picture;
    }
}

// The barrier first stands after the second block and leaves two groups of two, which is too
// short. After the first block it leaves three together. The lock on the third place then breaks
// up those three as well.
TEST(Match, sidesOfTheGroundAndLocksPartGroups) {
    TestBoard board("  R R R R\n");
    BlockChainDamager damager(board.grid, baseTable);
    auto matched = [&] {
        auto figures = damager.findBlockChains();
        return figures.empty() ? 0 : figures[0].cellPositions.size();
    };
    EXPECT_EQ(matched(), 4);
    board.at(1, 0).cells()[0]->lockBit = Cell::right;
    // The bits are written straight into the cell, so the grid has to be told before the next
    // search.
    InGameGrid::notifyGridOfChange();
    EXPECT_EQ(matched(), 0);
    board.at(1, 0).cells()[0]->lockBit = Cell::nowhere;
    board.at(0, 0).cells()[0]->lockBit = Cell::right;
    InGameGrid::notifyGridOfChange();
    EXPECT_EQ(matched(), 3);
    // Kept in a variable because the place stays locked for as long as the Lock lives.
    Lock lock = board.at(2, 0).lock();
    EXPECT_EQ(matched(), 0);
}

TEST(Match, aSwapIsTriedWithoutMakingIt) {
    TestBoard board("  R G R R\n  G R B G\n");
    GridConnectedComponentFinder finder(*board.grid);
    auto& sector = board.grid->currentSector();
    EXPECT_EQ(finder.getBlockConnectedComponent(sector, board.at(1, 1)).size(), 0);
    // The third argument is the place to swap with. Red from below would close the gap in the top
    // row, which makes four. The same question without it, before and after, shows that the blocks
    // stayed where they were.
    EXPECT_EQ(finder.getBlockConnectedComponent(sector, board.at(1, 1), &board.at(1, 0)).size(), 4);
    EXPECT_EQ(finder.getBlockConnectedComponent(sector, board.at(1, 1)).size(), 0);
}

TEST(Match, aLineOfFourLeavesABonusWhereTheSwapWas) {
    TestBoard board("  R G R R\n  G R B G\n");
    BlockChainDamager damager(board.grid, FMInGameCycleController::figureModels());
    std::vector<size_t> announced;
    damager.onBeforeDestroyBlockChains.add(
        [&](const CellPositions& one) { announced.push_back(one.size()); });
    board.engine.frames(3);
    // The swap is really made here, and the two places are passed on to the search, so that the
    // bonus appears in column 1 and not at an end of the line.
    ASSERT_TRUE(board.grid->shuffleBlocks(board.at(1, 1), board.at(1, 0), 0));
    damager.tryDestroyBlockChains(damager.findBlockChains(board.at(1, 1), board.at(1, 0)));
    EXPECT_EQ(announced, std::vector<size_t>{4});
    // Destroying takes time: the places stay locked and the session busy until the frames below
    // have run.
    EXPECT_FALSE(board.grid->isAllCellPositionsUnlocked());
    EXPECT_TRUE(board.session->isSomethingHappening());
    board.engine.seconds(1);
    EXPECT_EQ(board.rows(), ".F..\nGGBG\n");
    EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked());
    // Eight blocks less the four of the line, plus the bonus.
    EXPECT_EQ(board.blocks->busy(), 5);
}

TEST(Match, aBonusComesWhereTheMatchLeavesNothingElse) {
    // The letters mean different things in the two strings. In picture, F is a frozen chameleon;
    // in after, F is the rocket and B a chameleon. In the first case the ice takes the hit, the
    // chameleon keeps column 0, and the rocket goes to column 1, which the match has emptied.
    struct Case {
        const char* picture;
        const char* after;
        int frozen, counted; // chameleons that are left, and that went with a farewell
    } cases[] = {
        {"  F R R R\n", "BF..\n", 1, 0},
        {"  R R F C\n", "F.B.\n", 1, 1},
        {"  F I R F\n", "BF.B\n", 2, 0},
        {"  F F F F\n", "FBBB\n", 3, 1}, // no place is free, so one of them counts as hit
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.picture);
        TestBoard board(one.picture,
                        "legend: F = iceBlock1 + bv_vortex + redBlock, C = bv_vortex + redBlock, "
                        "I = iceBlock1 + redBlock\n");
        int counted = 0;
        // Goes through the whole stack of each place, since a frozen chameleon lies under its ice
        // and isn't the top block.
        for (auto& position : board.grid->globalCellPositionList())
            for (auto& block : position->blockStack())
                if (block->blockModel->view == "bv_vortex")
                    block->destroyEventHandler.add([&](Ref<Block>, bool isSilent) { counted += !isSilent; });
        BlockChainDamager damager(board.grid, FMInGameCycleController::figureModels());
        damager.tryDestroyBlockChains(damager.findBlockChains());
        board.engine.seconds(1);
        EXPECT_EQ(board.rows(), one.after);
        EXPECT_EQ(counted, one.counted);
        EXPECT_EQ(std::ranges::count_if(board.grid->globalCellPositionList(),
                                        [](auto& position) { return position->containsBlock("bv_vortex"); }),
                  one.frozen);
    }
}

// As when a match frees a turtle that carries another one's block away.
TEST(Match, whatTheOneBeforeTookAlongIsLeftOut) {
    TestBoard board("  R R R R\n  G B G B\n  Y Y Y Y\n");
    BlockChainDamager damager(board.grid, FMInGameCycleController::figureModels());
    auto figures = damager.findBlockChains();
    ASSERT_EQ(figures.size(), 2u);
    int row = figures[0].cellPositions[0]->globalRow; // its turn comes last
    std::vector<size_t> announced;
    // Runs before a chain is destroyed. At the first announcement it silently removes the two
    // middle blocks of the other line, so that line is announced with 4 - 2 = 2 places.
    damager.onBeforeDestroyBlockChains.add([&](const CellPositions& one) {
        announced.push_back(one.size());
        for (int column : {1, 2})
            if (auto block = board.block(column, row); block && announced.size() == 1)
                block->destroySelf(true);
    });
    damager.tryDestroyBlockChains(figures);
    board.engine.seconds(1);
    EXPECT_EQ(announced, (std::vector<size_t>{4, 2}));
    for (auto line : {0, 2}) {
        // A row takes five characters with its line break, so row 2 starts at 0 and row 0 at 10.
        // The shortened line still leaves its bonus, because the figure was found while it had
        // four.
        auto text = board.rows().substr(size_t(5 * (2 - line)), 4);
        EXPECT_EQ(std::ranges::count(text, 'F'), 1) << board.rows();
        EXPECT_EQ(std::ranges::count(text, '.'), 3) << board.rows();
    }
}

TEST(Match, someBlocksWantLargerFigures) {
    TestBoard board("  R R R\n");
    BlockChainDamager damager(board.grid, baseTable);
    // Cloned so that the higher demand applies to this block alone and not to others that share
    // the model. One block that asks for four is enough to keep a line of three from matching.
    auto picky = std::static_pointer_cast<BlockModel>(board.block(0, 0)->blockModel->clone());
    picky->minBlockInMatch3 = 4;
    board.block(0, 0)->destroySelf();
    board.at(0, 0).setBlock(board.blocks->createBlock(picky));
    EXPECT_TRUE(damager.findBlockChains().empty()) << "the smallest of the chain counts";
}

}
