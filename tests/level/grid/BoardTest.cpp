/*
 * Runs boards built from text pictures and checks matching, damage, falling, teleports and gravity
 * on them. The helper parses a picture, puts the grid, the solver and the damage component on one
 * scene node and lets the builder fill the places; a test then asks for matches or deals damage
 * and steps frames until nothing can move. Places in the code count from 0 with row 0 at the
 * bottom, so the last line of a picture is row 0. Places in the option lines count from 1.
 */
#include "engine/base/Random.h"
#include "level/collapse/CollapseSolver.h"
#include "level/grid/GridBuilder.h"
#include "level/matching/MatchFigure.h"
#include "level/matching/SwapSearch.h"
#include "level/session/DamagingManager.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A running board, from a text picture.
class Board {
public:
    // The option lines in more go in just before the board line, so they must end with a line
    // break. A parse problem is reported as a failure, yet building goes on. The solver gets the
    // grid through Init before its Generation() is handed to the builder.
    explicit Board(const std::string& picture, const std::string& more = "") {
        std::vector<LevelText::Problem> errors;
        level = LevelText::Read("name: Test\nmoves: 9\ngoals: redBlock 5\ncolours: red green blue yellow\n" +
                                    more + "board:\n" + picture,
                                errors);
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        grid = SceneNode::create("Grid")->add<InGameGrid>();
        solver = grid->node()->add<CollapseSolver>();
        damaging = grid->node()->add<DamagingManager>();
        engine.frames(1);
        grid->SetLevel(level);
        solver->Init(grid);
        GridBuilder(*grid, solver->Generation()).Build();
    }
    // There is no check for null here, so the place must exist; rows() asks the grid itself
    // because a picture may have gaps.
    CellPosition& at(int column, int row) { return *grid->GlobalGetCellPositionForced({column, row}); }
    // Writes the top row first. A gap is '-', a place without a block is '.', and a block is the
    // first letter of its view in upper case, so redBlock becomes R.
    std::string rows() {
        std::string text;
        for (int row = level->GridHeight - 1; row >= 0; --row) {
            for (int column = 0; column < level->GridWidth; ++column) {
                auto* position = grid->GlobalGetCellPositionForced({column, row});
                text += !position            ? '-'
                        : !position->block() ? '.'
                                             : char(std::toupper(position->block()->blockModel->View[0]));
            }
            text += '\n';
        }
        return text;
    }
    // Looks for rest after a frame has run, so damage dealt just before gets at least one frame to
    // take effect. After 640 frames it gives up and prints the board.
    void settle() {
        for (int i = 0; i < 64 * 10; ++i) {
            engine.frames(1);
            if (!solver->CanSomethingHappen()) return;
        }
        ADD_FAILURE() << "never comes to rest:\n" << rows();
    }

    // Stands first so that it is constructed before the handles below and destroyed after them.
    engine::TestEngine engine;
    std::shared_ptr<InGameModel> level;
    Ref<InGameGrid> grid;
    Ref<CollapseSolver> solver;
    Ref<DamagingManager> damaging;
};

}

TEST(Board, startsWithoutMatchesAndWithSwaps) {
    for (int seed = 0; seed < 200; ++seed) {
        Board board("  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n  o o o o o o\n");
        EXPECT_TRUE(MatchFigures(*board.grid).All().empty());
        EXPECT_TRUE(SwapSearch(*board.grid).Any());
        // Six columns by five rows, all filled.
        EXPECT_EQ(board.grid->Blocks().Living(), 30);
    }
}

TEST(Board, figuresDecideTheBonus) {
    // The place asked about is column and row, with row 0 as the lower line. In the corner case
    // both arms hold three and share one place: 3 + 3 - 1 = 5. Size 0 means that no figure goes
    // through the place, as in the square of two by two.
    struct Case {
        const char* picture;
        int column, row;
        size_t size;
        const char* bonus;
    } cases[] = {
        {"  R R R B\n  G B G B\n", 0, 1, 3, ""},
        {"  R R R R\n  G B G B\n", 0, 1, 4, "fireworkBlockView"},
        {"  R R R R R\n  G B G B G\n", 2, 1, 5, "bigBombBlockView"},
        {"  R R R\n  R B G\n  R G B\n", 0, 2, 5, "bigBombBlockView"},
        {"  R R B\n  R R G\n", 0, 0, 0, ""},
        {"  R R R\n  R G B\n", 0, 0, 0, ""}, // hangs on a line without being a part of it
    };
    for (auto& one : cases) {
        Board board(one.picture);
        auto figure = MatchFigures(*board.grid).At(board.at(one.column, one.row));
        EXPECT_EQ(figure.cellPositions.size(), one.size) << one.picture;
        EXPECT_EQ(figure.bonusView, one.bonus) << one.picture;
    }
}

TEST(Board, damageGoesThroughTheLayers) {
    Board board("  R 2 B\n  x B x\n  G . G\n", "legend: x = bv_chain1 + redBlock\n");
    auto& chained = board.at(0, 1);
    chained.Damage(DamageType::Match3);
    ASSERT_TRUE(chained.block());
    EXPECT_EQ(chained.block()->blockModel->View, "redBlock") << "the chain went, the block stays";
    // Both places go into one call, because the box between them in the top row is a neighbour of
    // each. It must lose a single life for the whole call.
    board.damaging->DamageCellPositions({&board.at(0, 2), &board.at(2, 2)}, DamageType::Match3);
    EXPECT_EQ(board.at(1, 2).block()->lifeCount, 1) << "the box lies beside both and is hit once";
    EXPECT_FALSE(board.at(0, 2).block());
    board.damaging->DamageCellPositions({&board.at(0, 0)}, DamageType::Boost);
    board.engine.seconds(1);
    EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked());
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
            // Seeded once the board stands, so the seed decides which blocks are picked below.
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
                // The offset from its own place is what a falling block still has to cover, so it
                // must be zero at rest.
                EXPECT_EQ(position->block()->node()->localPosition(), Vec3());
            }
        }
}

TEST(Board, blocksGoThroughTeleports) {
    // In zero-based rows the teleport leads from row 4 to row 1. Blue drops from row 1 to row 0,
    // green goes through to row 1, and red moves down from row 5 to row 4.
    Board board("  R\n  G\n  -\n  -\n  B\n  .\n", "teleport: 1,5 > 1,2\n");
    board.settle();
    EXPECT_EQ(board.at(0, 0).block()->blockModel->View, "blueBlock");
    EXPECT_EQ(board.at(0, 1).block()->blockModel->View, "greenBlock");
    EXPECT_EQ(board.at(0, 4).block()->blockModel->View, "redBlock");
}

TEST(Board, blocksFallAlongGravity) {
    // With gravity to the left, blue goes to column 0 and red to column 1. The generator fills
    // column 2, whose colour is open, so two letters are compared.
    Board sideways("  . B R\n", "gravity: 1-3,1 left\ngenerators: 3,1\n");
    sideways.settle();
    EXPECT_EQ(sideways.rows().substr(0, 2), "BR");
}

}
