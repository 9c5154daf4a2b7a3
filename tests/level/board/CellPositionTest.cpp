/*
 * Positions of the grid keep a stack of blocks on layers of ground, and the tests check the rules
 * for locks, walls, swaps, hits and carpets there. A position is locked as long as one lock object
 * on it is held; a swap changes who belongs where at once, while the picture follows; the
 * outermost block stops a hit or lets it through. Helpers that insert, find and clean up in stacks
 * come last.
 */
#include "level/board/GridOperationsHelper.h"
#include "level/board/GridShuffleOperations.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(CellPosition, tellsOfTheFirstLockAndTheLastRelease) {
    TestBoard board("  R G\n  B Y\n");
    std::vector<bool> told;
    int allUnlocked = 0;
    board.at(0, 0).lockChangeEvent.add([&](const Ref<CellPosition>& one) { told.push_back(one->isLock()); });
    board.grid->allCellPositionsUnlockedEvent.add([&] { ++allUnlocked; });
    long changes = board.grid->changes();
    {
        Lock first = board.at(0, 0).lock(), second = board.at(0, 0).lock(), other = board.at(1, 1).lock();
        // A second lock is still held, so the position stays locked and no event is told. The
        // grid's own event comes once, after the locks on both positions are gone.
        first.release();
        EXPECT_TRUE(board.at(0, 0).isLock());
        EXPECT_FALSE(board.grid->isAllCellPositionsUnlocked());
        EXPECT_GT(board.grid->changes(), changes);
    }
    EXPECT_EQ(told, (std::vector<bool>{true, false}));
    EXPECT_EQ(allUnlocked, 1);
}

TEST(CellPosition, wallsStopSwapsAndSidesOfTheGroundStopMatches) {
    // The wall counts from one: 2,2 up is the upper side of (1, 1), between it and (1, 2).
    TestBoard board("  R G B\n  B Y R\n  G B G\n", "wall: 2,2 up\n");
    auto& middle = board.at(1, 1);
    EXPECT_FALSE(middle.willShuffle(board.at(1, 2)));
    EXPECT_FALSE(board.at(1, 2).willShuffle(middle)) << "from both sides";
    EXPECT_FALSE(GridShuffleOperations::isShuffleAvailable(middle, board.at(1, 2)));
    EXPECT_TRUE(middle.willLink(board.at(1, 2))) << "blocks match across a wall";
    EXPECT_TRUE(middle.willShuffle(board.at(1, 0)));
    // Of the two ways from (1, 1) to (0, 2), the one over (1, 2) crosses the wall. Neither way to
    // (0, 0) does.
    EXPECT_TRUE(middle.blockedByWall(board.at(0, 2))) << "one way around the corner is closed";
    EXPECT_FALSE(middle.blockedByWall(board.at(0, 0)));

    // This closes the left side of the ground at (1, 1), and matches stop there. The left
    // neighbour alone would still agree to a swap, but a swap asks both positions.
    middle.cells()[0]->lockBit = Cell::left;
    EXPECT_FALSE(board.at(0, 1).willLink(middle));
    EXPECT_TRUE(board.at(0, 1).willShuffle(middle));
    EXPECT_FALSE(GridShuffleOperations::isShuffleAvailable(middle, board.at(0, 1)))
        << "a swap needs both free";
}

TEST(CellPosition, aHitReachesAllLayersOfTheGround) {
    TestBoard board("  R G\n", "ground:\n  j .\n");
    auto& position = board.at(0, 0);
    ASSERT_EQ(position.cells().size(), 2);
    auto ice = position.cells()[0];
    EXPECT_EQ(ice->lifeCount, 2);
    // This hit takes the block alone. The two that follow find no block and wear down the ice,
    // from 2 to 1 to 0.
    position.damage(DamageType::BlockOnly);
    EXPECT_EQ(ice->lifeCount, 2);
    EXPECT_FALSE(position.block()) << "it was hit all the same";
    position.damage(DamageType::Match3);
    EXPECT_EQ(ice->lifeCount, 1);
    EXPECT_TRUE(position.isDamageable());
    position.damage(DamageType::Match3);
    EXPECT_FALSE(ice);
    EXPECT_EQ(position.cells().size(), 1);
    EXPECT_FALSE(position.isDamageable()) << "plain ground stays";
}

TEST(CellPosition, blocksGoWithTheLastLayerOfTheirGround) {
    TestBoard board("  x G\n", "legend: x = iceBlock1 + redBlock\n");
    // It is the only layer here, so the ice block and the red block both go back to the pool, and
    // just the green one stays in use.
    board.at(0, 0).cells()[0]->destroySelf();
    EXPECT_FALSE(board.at(0, 0).hasCell());
    EXPECT_EQ(board.rows(), ".G\n");
    EXPECT_EQ(board.blocks->busy(), 1);
}

TEST(CellPosition, swappedBlocksStandAndReportTheirNewPlaces) {
    TestBoard board("  x G\n", "legend: x = bv_chain1 + redBlock\n");
    auto chain = board.block(0, 0), green = board.block(1, 0), red = chain->decoratedBlock();
    ASSERT_TRUE(board.grid->shuffleBlocks(board.at(0, 0), board.at(1, 0), 0.2));
    for (auto& [block, column] : {std::pair(chain, 1), {red, 1}, {green, 0}}) {
        EXPECT_EQ(block->cellPosition, &board.at(column, 0));
        EXPECT_TRUE(std::ranges::count(board.at(column, 0).blockStack(), block));
    }
    EXPECT_NEAR(green->node()->localPosition().x, board.grid->cellWidth, 1e-4) << "it is still on its way";
    EXPECT_FALSE(board.at(0, 0).isTweenCompleted());
    board.engine.seconds(0.25);
    EXPECT_TRUE(board.at(0, 0).isTweenCompleted() && board.at(1, 0).isTweenCompleted());
    EXPECT_EQ(green->node()->localPosition(), Vec3());
}

TEST(CellPosition, blocksThatCoverOthersDecideWhetherAHitCounts) {
    struct Case {
        bool isOuterDamagable, isBypass, isDamageable;
    };
    TestBoard board("  x G\n", "legend: x = bv_chain1 + redBlock\n");
    auto& position = board.at(0, 0);
    // A chain that can't be hit shields the red block, unless it lets hits through to it.
    for (auto& [isOuterDamagable, isBypass, isDamageable] :
         {Case{true, false, true}, Case{false, false, false}, Case{false, true, true}}) {
        position.block()->isDamagable = isOuterDamagable;
        position.block()->damageBypass_ = isBypass;
        EXPECT_EQ(position.isDamageable(), isDamageable);
    }
    position.block()->setIsCollapsing(true);
    EXPECT_FALSE(position.isDamageable());
}

TEST(CellPosition, carpetsSpreadUnlessABlockIsInTheWay) {
    TestBoard board("  R 2 * G\n", "ground:\n  c . . .\n");
    EXPECT_TRUE(board.at(0, 0).canUseCarpetFrom());
    EXPECT_FALSE(board.at(0, 0).tryGenerateCarpet()) << "one is enough";
    EXPECT_FALSE(board.at(1, 0).tryGenerateCarpet()) << "a box stands on it";
    ASSERT_TRUE(board.at(2, 0).tryGenerateCarpet());
    EXPECT_EQ(board.at(2, 0).cells().back()->cellModel->type, CarpetCellModel::carpetType)
        << "under the uppermost layer";

    // No carpet lies at (3, 0), so it can only have this from (0, 0), which is hit in the same
    // pass.
    board.damage({{0, 0}, {3, 0}});
    EXPECT_TRUE(board.at(3, 0).canUseCarpetFrom()) << "hit together with a carpet";
}

TEST(CellPosition, operationsOnStacks) {
    TestBoard board("  R G\n");
    auto& position = board.at(0, 0);
    auto views = [&] {
        std::string text;
        for (auto& block : position.blockStack()) text += block->blockModel->view.substr(0, 2) + " ";
        return text;
    };
    GridOperationsHelper::insertBlock(position, board.createBlock("iceBlock1"));
    EXPECT_EQ(views(), "ic re ");
    // With a block named, the new one goes right under it; without one it goes on top of the
    // stack.
    GridOperationsHelper::insertBlock(position, board.createBlock("blueBlock"), position.block());
    EXPECT_EQ(views(), "ic bl re ");
    GridOperationsHelper::insertBlock(position, nullptr);
    EXPECT_FALSE(position.isLock());

    auto& bank = board.grid->blockBank();
    // Colour and view are left out of the comparison, so red stands for the other plain colours
    // too. The grid has three such blocks: blue and red under the ice, and green. Only green is
    // outermost, so the search that leaves out covered blocks gives (1, 0) alone.
    BlockModelComparisonMask ofAnyColour(
        ~(BlockModelComparisonMask::LinkBit | BlockModelComparisonMask::View));
    auto ids = GridOperationsHelper::getBlocksByMask(
        bank, {bank.getModelByView("redBlock")}, {std::make_shared<BlockModelComparisonMask>(ofAnyColour)});
    EXPECT_EQ(GridOperationsHelper::getBlocksByIds(*board.grid, ids, true).size(), 3);
    EXPECT_EQ(GridOperationsHelper::getCellPositionsByBlocksIds(*board.grid, ids, false),
              board.positions({{1, 0}}));

    // The outermost block is kept, and what it covered is removed.
    GridOperationsHelper::cleanUpBlockStack(position);
    EXPECT_EQ(views(), "ic ");
}

}
