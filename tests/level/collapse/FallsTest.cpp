/*
 * Checks that falling comes to rest with nothing left hanging, on shipped levels, on small drawn
 * boards and on random ones. A test builds a board, runs settle() and compares rows() or single
 * positions; the wide sweeps ask loose() whether an empty place could still be filled. Pictures
 * list rows from the top, while the lines beside them count columns and rows from 1 at the bottom
 * left, and at() and block() count from 0.
 */
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "level/board/TeleportInCell.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// What could still fall into this position, from above or from aside.
std::string loose(const GridSector& sector, const CellPosition& position) {
    if (position.generator) return "a generator";
    // Blocks come from up, and swapping its parts gives the direction across: for (0, 1) side is
    // (1, 0), and the steps are (0, 1), (1, 1) and (-1, 1).
    IntVector2 up = gravityToSearchDir[int(position.gravityDir)], side{up.y, up.x};
    for (IntVector2 step : {up, up + side, up - side})
        if (auto source = sector.getCellPositionForced(sector.toLocal(position) + step))
            if (source->block() && !source->isIgnored && source->block()->dynamic() &&
                !source->blockedByWall(position))
                return source->debugCoordinatesString();
    return "";
}

}

TEST(Falls, leaveNothingInTheAirOnAnyShippedLevel) {
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number)
        for (uint64_t seed = 1; seed <= 3; ++seed) {
            // Seeded before the board is built, so that whatever it draws at random repeats along
            // with the hits.
            Random::shared() = Random(seed);
            TestBoard board(level);
            for (auto& sector : board.grid->sectors()) {
                board.grid->activateSector(sector.sectorID());
                CellPositions hit;
                for (auto& position : sector.allCellPositionList())
                    if (position->isDamageable() && Random::shared().range(0, 2)) hit.push_back(position);
                board.damaging->damageCellPositions(hit, DamageType::Elements);
                board.settle();
                board.engine.seconds(0.5); // nets take their time
                board.settle();
                EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked()) << "level " << number;
                for (auto& position : sector.allCellPositionList()) {
                    if (!position->block()) {
                        // Holes and ignored places may stay empty, so loose() is asked just about
                        // places that have a cell and take part.
                        ASSERT_EQ(position->hasCell() && !position->isIgnored ? loose(sector, *position) : "",
                                  "")
                            << "level " << number << ", " << position->debugCoordinatesString() << '\n'
                            << board.rows();
                        continue;
                    }
                    EXPECT_FALSE(position->block()->isCollapsing());
                    EXPECT_EQ(position->block()->node()->localPosition(), Vec3());
                }
            }
        }
}

TEST(Falls, fillTheBoardAroundEverythingThatStandsStill) {
    struct Case {
        const char* picture;
        // In the two-box cases a block gets from 1,2 to 2,1 around the corner, either by way of
        // 2,2 or by way of 1,1. A wall right of 1,2 shuts the first way, one below 1,2 or left of
        // 2,1 the second. It takes both to keep the place empty.
        const char* more;
        const char* expected; // "o" anything
    } cases[] = {
        {"  o 2 o\n  . . .\n  . . .\n", "", "o2o\nooo\nooo\n"}, // from aside
        {"  2 2 2\n  . . .\n", "", "222\n...\n"},               // nothing can come
        {"  o o o\n  - - -\n  . . .\n", "", "ooo\n---\nooo\n"}, // over holes
        {"  o o o\n  - - -\n  . . .\n", "throughHoles: no\n", "ooo\n---\n...\n"},
        {"  o\n  .\n  .\n", "wall: 1,2 up\n", "o\n.\n.\n"},
        {"  o 2\n  2 .\n", "", "o2\n2o\n"},                  // through the gap between two boxes
        {"  o 2\n  2 .\n", "wall: 1,2 right\n", "o2\n2o\n"}, // one way around the corner is open
        {"  o 2\n  2 .\n", "wall: 1,2 right, 1,2 down\n", "o2\n2.\n"},
        {"  o 2\n  2 .\n", "wall: 1,2 right, 2,1 left\n", "o2\n2.\n"},
        {"  . . o\n", "gravity: 1-3,1 left\ngenerators: 3,1\n", "ooo\n"},
        {"  . . o\n  . . o\n", "gravity: 1-2,1-2 left\ngenerators: 3,2\n",
         "ooo\nooo\n"},                                            // a column feeds a river
        {"  . . .\n  . . .\n", "generators: 2,2\n", ".o.\nooo\n"}, // one feeds all below
    };
    for (auto& [picture, more, expected] : cases) {
        TestBoard board(picture, more);
        board.settle();
        std::string rows = board.rows();
        // Colours are random, so a letter where any block will do becomes o, and a B where a 2 is
        // expected becomes 2: RBG is compared as o2o. A dot is no letter and stays, so an unfilled
        // place fails the case.
        for (size_t i = 0; i < rows.size(); ++i)
            if (std::isalpha(rows[i]) && expected[i] == 'o')
                rows[i] = 'o';
            else if (rows[i] == 'B' && expected[i] == '2')
                rows[i] = '2';
        EXPECT_EQ(rows, expected) << more;
    }
}

TEST(Falls, findNewWaysWhenOnePlaceClosesAndAnotherOpens) {
    TestBoard board("  R G\n  G R\n  . .\n", "generators: 1,3 2,3\n");
    board.at(0, 0).isIgnored = true;
    board.settle();
    ASSERT_FALSE(board.block(0, 0));
    ASSERT_TRUE(board.block(1, 0));
    // The two flags are all that changes. Nothing is damaged, so the second settle() must find the
    // new way from them alone.
    board.at(0, 0).isIgnored = false;
    board.at(1, 0).isIgnored = true;
    board.settle();
    EXPECT_TRUE(board.block(0, 0)) << board.rows();
}

namespace {

// With walls, teleports, holes, things that stand still, and gravity in all directions.
class AnyBoard {
public:
    AnyBoard() {
        for (auto& row : signs_) {
            // One of twelve signs, as range() leaves out its upper end: half are blocks of any
            // colour, two are empty places, and the other four come once each.
            for (char& sign : row) sign = "oooooo..2-*x"[random_.range(0, 12)];
            // One o in each row makes sure that some place is no hole, or the search in place()
            // might not end.
            row[size_t(random_.range(0, 6))] = 'o';
        }
        for (int i = random_.range(0, 4); i > 0; --i) add("wall: " + place() + ' ' + side());
        for (int i = random_.range(0, 4); i > 0; --i) add("teleport: " + place() + " > " + place());
        for (int i = random_.range(0, 3); i > 0; --i) {
            int column = random_.range(1, 6), row = random_.range(1, 6);
            add("gravity: " + std::to_string(column) + "-6," + std::to_string(row) + "-6 " + side());
        }
        if (random_.range(0, 2)) add("throughHoles: no");
    }
    std::string picture() const {
        std::string text;
        for (auto& row : signs_) {
            for (char sign : row) text += std::string(" ") + sign;
            text += '\n';
        }
        return text;
    }
    const std::string& more() const { return more_; }

private:
    void add(const std::string& line) { more_ += line + '\n'; }
    std::string side() { return std::array{"up", "right", "down", "left"}[size_t(random_.range(0, 4))]; }
    std::string place() {
        for (;;) {
            int column = random_.range(0, 6), row = random_.range(0, 6);
            // Rows are drawn from the bottom but stored from the top: row 0 is signs_[5] and is
            // written as 1.
            if (signs_[size_t(5 - row)][size_t(column)] != '-')
                return std::to_string(column + 1) + ',' + std::to_string(row + 1);
        }
    }

    // Refers to the shared numbers, so the seed has to be set before an AnyBoard is made for its
    // picture to repeat.
    Random& random_ = Random::shared();
    std::array<std::string, 6> signs_{"oooooo", "oooooo", "oooooo", "oooooo", "oooooo", "oooooo"};
    std::string more_;
};

}

TEST(Falls, comeToAnEndOnAnyBoard) {
    for (uint64_t seed = 1; seed <= 60; ++seed) {
        Random::shared() = Random(seed);
        AnyBoard any;
        SCOPED_TRACE("seed " + std::to_string(seed) + '\n' + any.more() + any.picture());
        TestBoard board(any.picture(), any.more());
        // Random teleports may lead blocks back to where they came from. Starting the count at 30
        // cuts such rounds short, so that settle() can finish.
        for (auto& position : board.grid->globalCellPositionList())
            if (position->teleportOut) position->teleportOut->portedBlockCount = 30; // soon worn out
        board.settle();
        if (testing::Test::HasFailure()) return;
        for (auto& position : board.grid->globalCellPositionList()) {
            ASSERT_FALSE(position->isLock());
            if (!position->block()) {
                // loose() goes by three neighbours and the gravity of this one place, so it can't
                // judge a board with teleports or turned gravity. There an empty place is
                // accepted, and just locks and blocks not yet at rest are faults.
                bool isPlain = any.more().find("teleport") == std::string::npos &&
                               any.more().find("gravity") == std::string::npos;
                ASSERT_EQ(isPlain ? loose(board.grid->currentSector(), *position) : "", "") << board.rows();
                continue;
            }
            ASSERT_FALSE(position->block()->isCollapsing());
            ASSERT_EQ(position->block()->node()->localPosition(), Vec3());
        }
    }
}

TEST(Falls, startOneAfterTheOther) {
    TestBoard board("  R\n  G\n  B\n  .\n");
    std::vector<double> starts;
    for (int row : {1, 2, 3})
        board.block(0, row)->onFallEventHandler.add([&] { starts.push_back(Time::now()); });
    board.settle();
    ASSERT_EQ(starts.size(), 3);
    double delay = CollapseTweenParams::instance()->fallingDelay;
    for (int i : {0, 1}) EXPECT_NEAR(starts[i + 1] - starts[i], delay, 1 / 60.0);
    // A row is one sign and a line break, so 2 skips the top row, where a new block may have any
    // colour.
    EXPECT_EQ(board.rows().substr(2), "R\nG\nB\n");
}

TEST(Falls, goThroughTeleports) {
    TestBoard board("  R\n  G\n  -\n  Y\n  .\n  .\n", "teleport: 1,5 > 1,2\n");
    board.settle();
    // The sign at 2 belongs to the entrance and is compared with itself, since the block that
    // refills it may have any colour. G went through first and lies at the bottom, R on top of it.
    EXPECT_EQ(board.rows().substr(2), board.rows()[2] + std::string("\n-\nY\nR\nG\n"))
        << "what stands above the exit waits";
    EXPECT_EQ(board.block(0, 0)->node()->localScale(), Vec3(1, 1, 1));
}

TEST(Falls, fillTheExitOfATeleportAlsoFromAbove) {
    TestBoard board("  . .\n  Y .\n  . .\n", "teleport: 2,1 > 1,1\ngenerators: 1,3\n");
    board.settle();
    // A row takes three characters, two signs and the line break, so 6 is the left place of the
    // bottom row, which is the exit.
    EXPECT_EQ(board.rows().substr(6, 1), "Y") << "nothing comes through the teleport";
}

TEST(Falls, goInCirclesOnlyUntilTheStepIsOver) {
    // The bottom of column 1 leads back to its top, so its blocks can run in a ring, yet settle()
    // must come to rest.
    TestBoard board("  . .\n  R .\n  G .\n", "teleport: 1,1 > 1,3\ngenerators: 2,3\n");
    for (int step = 0; step < 2; ++step) {
        int falls = 0;
        board.block(0, 1)->onFallEventHandler.add([&] { ++falls; });
        board.settle();
        EXPECT_GT(falls, 2);
        // The end of the step lets the ring run again, which the second round checks with a new
        // count.
        board.session->finishStepEvent.raise(UserIntervention::gridModification);
    }
}

TEST(Falls, areUnseenOverTheVoid) {
    auto level = TestBoard::readPicture("  R\n  -\n  .\n", "throughHoles: no\n");
    // Through holes nothing may fall here, but this one is also void, and R is expected to cross
    // it.
    level->voidCells = {{0, 1}};
    TestBoard board(level);
    float smallest = 1;
    auto red = board.block(0, 2);
    // The scale is 1 again once the block has landed, so it has to be watched while the block
    // falls.
    board.settle([&] { smallest = std::min(smallest, red->node()->localScale().x); });
    EXPECT_EQ(smallest, 0);
    EXPECT_EQ(board.block(0, 0), red);
    EXPECT_EQ(red->node()->localScale(), Vec3(1, 1, 1));
}

TEST(Falls, passByTunnels) {
    TestBoard board("  R R\n  . .\n  . .\n");
    board.at(0, 1).isIgnored = true;
    board.settle();
    EXPECT_FALSE(board.block(0, 1));
    EXPECT_TRUE(board.block(0, 0));
}

TEST(Falls, bringAlongWhatStoodAboveTheNextSector) {
    // Rows 1 to 3 belong to the second sector, which still sleeps, so G hangs over two empty
    // places at first. Once that sector is active, G, R and B drop by two rows. R and B cross the
    // border and arrive ahead of anything from the generator at 1,3.
    TestBoard board("  Y\n  B\n  R\n  G\n  .\n  .\n", "sectors: 1,4-6 1, 1,1-3 2\ngenerators: 1,6 1,3\n");
    board.settle();
    EXPECT_EQ(board.rows(), "Y\nB\nR\nG\n.\n.\n") << "the others wait for their turn";
    board.grid->activateSector(1);
    board.settle();
    EXPECT_EQ(board.rows().substr(6), "B\nR\nG\n");
}

}
