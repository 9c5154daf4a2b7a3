/*
 * Checks how bears are laid under a board and how one is found. The allocator gets a list of
 * allowed places for each bear and returns either a place for all of them or nothing. It may
 * choose among several layouts, so some checks are repeated many times.
 */
#include "level/cells/BearCell.h"
#include "level/session/build/BearCellAllocator.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A bear that may lie within a rectangle of a grid ten wide.
BearCellAreaModel area(int width, int height, IntVector2 from, IntVector2 size) {
    // The two lists run in parallel, one entry per place: from (2, 0) with size 2 x 2 they hold
    // columns 2 2 3 3 and rows 0 1 0 1.
    BearCellAreaModel area;
    area.bearWidth = width, area.bearHeight = height;
    for (int column = 0; column < size.x; ++column)
        for (int row = 0; row < size.y; ++row) {
            area.allowedCols.push_back(from.x + column);
            area.allowedRows.push_back(from.y + row);
        }
    return area;
}

auto lay(const std::vector<BearCellAreaModel>& areas) {
    return BearCellAllocator::getSomeAllocation(areas, 10, 10);
}

}

TEST(BearCellAllocatorTest, noBearLiesOnAnotherOne) {
    engine::TestEngine engine;
    for (int i = 0; i < 50; ++i) {
        // An index is row * 10 + column. With 2, 3, 12 and 13 taken, the first bear has just two
        // places left, both in columns 0 and 1.
        auto found = lay({area(2, 2, {0, 0}, {4, 3}), area(2, 2, {2, 0}, {2, 2})});
        ASSERT_TRUE(found);
        EXPECT_EQ((*found)[1].cellPositionsIndexes, (std::set{2, 3, 12, 13})) << "its only place";
        EXPECT_TRUE((*found)[0].isAllowed((*found)[1].cellPositionsIndexes));
    }
    // Each bear has one place, and both need column 1. No bears at all, however, is a layout of
    // size 0 and no failure.
    EXPECT_FALSE(lay({area(2, 2, {0, 0}, {2, 2}), area(2, 2, {1, 0}, {2, 2})}));
    EXPECT_EQ(lay({})->size(), 0u);
}

TEST(BearCellAllocatorTest, aBearOfNoPossibleSizeHasNoPlace) {
    engine::TestEngine engine;
    // 65536 x 65536 is 2^32, which becomes 0 when cut to 32 bits.
    for (auto [width, height] : {std::pair(0, 2), {-1, -1}, {1, 999999999}, {65536, 65536}})
        EXPECT_FALSE(lay({area(width, height, {0, 0}, {4, 3})})) << width;
    EXPECT_FALSE(lay({area(1, 1, {-5, 2000000000}, {4, 1})})) << "outside of any grid";
}

TEST(BearCellAllocatorTest, aBearIsTurnedOnlyWhenItFitsInNoOtherWay) {
    engine::TestEngine engine;
    auto turned = lay({area(1, 3, {8, 0}, {2, 1}), area(1, 3, {2, 4}, {3, 1})});
    EXPECT_FALSE(turned) << "the first has no place at all";
    // Three places in one row can't hold a bear three high, so it is turned. In a 3 x 3 area both
    // ways fit, and it must stay upright.
    turned = lay({area(1, 3, {2, 4}, {3, 1})});
    ASSERT_TRUE(turned);
    EXPECT_TRUE(turned->front().isRotated);
    for (int i = 0; i < 20; ++i) EXPECT_FALSE(lay({area(1, 3, {2, 4}, {3, 3})})->front().isRotated);
}

TEST(BearCellTest, isFreeWhenAllLayersAboveItAreGoneAndHitsWhatStandsThere) {
    TestBoard board("  R G B\n  Y 3 Y\n  R G B\n", "bears: 1 1x2\nground:\n  . . .\n  . j .\n  . i .\n");
    ASSERT_EQ(board.grid->nonGridCells.size(), 1u);
    auto bear = board.grid->nonGridCells[0].as<BearCell>();
    EXPECT_EQ(bear->coveredCellPositions(), board.positions({{1, 1}, {1, 0}}));
    EXPECT_TRUE(bear->coverCellPos(board.at(1, 0)));
    EXPECT_FALSE(bear->coverCellPos(board.at(1, 2)));
    int found = 0;
    bear->destroyEventHandler.add({board.grid.get(), [&] { ++found; }});

    board.at(1, 0).cells().front()->damage(DamageType::Match3);
    board.at(1, 1).cells().front()->damage(DamageType::Match3);
    // (1, 0) is free after one hit, but `j` at (1, 1) has a second layer, so the bear still waits
    // for that place.
    EXPECT_EQ(found, 0);
    EXPECT_EQ(bear->observingCellPositions(), board.positions({{1, 1}}));
    board.at(1, 1).cells().front()->damage(DamageType::Match3);
    EXPECT_EQ(found, 1);
    // Only the ground was damaged above, so it is the bear that clears the box when it is found.
    EXPECT_FALSE(board.block(1, 1)) << "the box had three lives";
    EXPECT_TRUE(board.grid->nonGridCells.empty());
}

}
