/*
 * Checks how CollapseSolver fills a board after damage, through teleports and along sideways
 * gravity, and that a fresh board has swaps but no ready match. Board puts a solver on the grid of
 * a TestBoard, and settle() runs frames until that solver has nothing left to do. The tests then
 * read positions or rows().
 */
#include "engine/base/Random.h"
#include "level/blocks/base/BlockChainDamager.h"
#include "level/blocks/base/DamagingManager.h"
#include "level/collapse/CollapseSolver.h"
#include "level/matching/SwapSearch.h"
#include "level/session/build/GridBuilder.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A board on which blocks fall.
class Board : public TestBoard {
public:
    explicit Board(const std::string& picture, const std::string& more = "")
        : TestBoard(picture, more), solver(grid->node()->add<CollapseSolver>()) {
        solver->Init(grid);
    }
    void settle() {
        // At least one frame runs before the solver is asked. After 640 frames without rest the
        // test fails with a picture of the board instead of hanging.
        for (int i = 0; i < 64 * 10; ++i) {
            engine.frames(1);
            if (!solver->CanSomethingHappen()) return;
        }
        ADD_FAILURE() << "never comes to rest:\n" << rows();
    }

    Ref<CollapseSolver> solver;
};

}

TEST(Board, startsWithoutMatchesAndWithSwaps) {
    for (int seed = 0; seed < 200; ++seed) {
        Board board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
        // A longer match contains one of these two shapes, so it would be found as well.
        EXPECT_TRUE(BlockChainDamager(board.grid, {{.Width = 3, .Height = 1}, {.Width = 1, .Height = 3}})
                        .findBlockChains()
                        .empty());
        EXPECT_TRUE(SwapSearch(*board.grid).Any());
        EXPECT_EQ(board.blocks->Busy(), 30);
    }
}

TEST(Board, everythingFallsUntilNothingIsFree) {
    const char* boards[] = {
        "  o o o o\n  o o o o\n  o 1 1 o\n  o o o o\n  o o o o\n",
        "  - o o -\n  o o - o\n  o - o o\n  o o o o\n",
        "  o o o\n  o o o\n  - - -\n  o o o\n  o o o\n",
    };
    for (const char* picture : boards)
        for (int seed = 1; seed < 40; ++seed) {
            Board board(picture);
            // Seeded after the board is built, so the seed decides the hits and what follows them,
            // not the starting colours.
            Random::shared() = Random(uint64_t(seed));
            std::vector<Ref<CellPosition>> hit;
            for (auto& position : board.grid->globalCellPositionList())
                if (position->block() && position->block()->dynamic() && Random::shared().range(0, 2))
                    hit.push_back(position);
            board.damaging->DamageCellPositions(hit, DamageType::Elements);
            board.settle();
            EXPECT_EQ(board.rows().find('.'), std::string::npos) << board.rows();
            EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked());
            for (auto& position : board.grid->globalCellPositionList()) {
                EXPECT_FALSE(position->block()->isCollapsing());
                EXPECT_EQ(position->block()->node()->localPosition(), Vec3());
            }
        }
}

TEST(Board, blocksGoThroughTeleports) {
    // The teleport line counts from 1 at the bottom, so 1,5 is the G and 1,2 the B, while at()
    // counts from 0. B drops to row 0, G goes through to row 1, and R takes the entrance in row 4.
    Board board("  R\n  G\n  -\n  -\n  B\n  .\n", "teleport: 1,5 > 1,2\n");
    board.settle();
    EXPECT_EQ(board.at(0, 0).block()->blockModel->View, "blueBlock");
    EXPECT_EQ(board.at(0, 1).block()->blockModel->View, "greenBlock");
    EXPECT_EQ(board.at(0, 4).block()->blockModel->View, "redBlock");
}

TEST(Board, blocksFallAlongGravity) {
    Board sideways("  . B R\n", "gravity: 1-3,1 left\ngenerators: 3,1\n");
    sideways.settle();
    // The third place is filled by the generator with any colour, so just two signs are compared.
    EXPECT_EQ(sideways.rows().substr(0, 2), "BR");
}

}
