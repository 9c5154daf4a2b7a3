#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// What could still fall into this position, from above or from aside.
std::string loose(const GridSector& sector, const CellPosition& position) {
    if (position.generator) return "a generator";
    IntVector2 up = gravityToSearchDir[int(position.gravityDir)], side{up.y, up.x};
    for (IntVector2 step : {up, up + side, up - side})
        if (auto source = sector.GetCellPositionForced(sector.ToLocal(position) + step))
            if (source->block() && source->block()->dynamic() && !source->BlockedByWall(position))
                return source->DebugCoordinatesString();
    return "";
}

}

TEST(Falls, leaveNothingInTheAirOnAnyShippedLevel) {
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number)
        for (uint64_t seed = 1; seed <= 3; ++seed) {
            Random::shared() = Random(seed);
            TestBoard board(level);
            for (auto& sector : board.grid->Sectors()) {
                board.grid->ActivateSector(sector.sectorID());
                CellPositions hit;
                for (auto& position : sector.allCellPositionList())
                    if (position->IsDamageable() && Random::shared().range(0, 2)) hit.push_back(position);
                board.damaging->DamageCellPositions(hit, DamageType::Elements);
                board.settle();
                EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked());
                for (auto& position : sector.allCellPositionList()) {
                    if (!position->block()) {
                        ASSERT_EQ(position->HasCell() ? loose(sector, *position) : "", "")
                            << "level " << number << ", " << position->DebugCoordinatesString() << '\n'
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
        {"  . . .\n  . . .\n", "generators: 2,2\n", ".o.\nooo\n"}, // one feeds all below
    };
    for (auto& [picture, more, expected] : cases) {
        TestBoard board(picture, more);
        board.settle();
        std::string rows = board.rows();
        for (size_t i = 0; i < rows.size(); ++i)
            if (std::isalpha(rows[i]) && expected[i] == 'o')
                rows[i] = 'o';
            else if (rows[i] == 'B' && expected[i] == '2')
                rows[i] = '2';
        EXPECT_EQ(rows, expected) << more;
    }
}

TEST(Falls, startOneAfterTheOther) {
    TestBoard board("  R\n  G\n  B\n  .\n");
    std::vector<double> starts;
    for (int row : {1, 2, 3})
        board.block(0, row)->onFallEventHandler.add([&] { starts.push_back(Time::now()); });
    board.settle();
    ASSERT_EQ(starts.size(), 3);
    double delay = CollapseTweenParams::Instance()->fallingDelay;
    for (int i : {0, 1}) EXPECT_NEAR(starts[i + 1] - starts[i], delay, 1 / 60.0);
    EXPECT_EQ(board.rows().substr(2), "R\nG\nB\n");
}

TEST(Falls, goThroughTeleports) {
    TestBoard board("  R\n  G\n  -\n  Y\n  .\n  .\n", "teleport: 1,5 > 1,2\n");
    board.settle();
    EXPECT_EQ(board.rows().substr(2), board.rows()[2] + std::string("\n-\nY\nR\nG\n"))
        << "what stands above the exit waits";
    EXPECT_EQ(board.block(0, 0)->node()->localScale(), Vec3(1, 1, 1));
}

TEST(Falls, fillTheExitOfATeleportAlsoFromAbove) {
    TestBoard board("  . .\n  Y .\n  . .\n", "teleport: 2,1 > 1,1\ngenerators: 1,3\n");
    board.settle();
    EXPECT_EQ(board.rows().substr(6, 1), "Y") << "nothing comes through the teleport";
}

TEST(Falls, goInCirclesOnlyUntilTheStepIsOver) {
    TestBoard board("  . .\n  R .\n  G .\n", "teleport: 1,1 > 1,3\ngenerators: 2,3\n");
    for (int step = 0; step < 2; ++step) {
        int falls = 0;
        board.block(0, 1)->onFallEventHandler.add([&] { ++falls; });
        board.settle();
        EXPECT_GT(falls, 2);
        board.session->FinishStepEvent.raise(UserIntervention::gridModification);
    }
}

TEST(Falls, areUnseenOverTheVoid) {
    auto level = TestBoard::readPicture("  R\n  -\n  .\n", "throughHoles: no\n");
    level->VoidCells = {{0, 1}};
    TestBoard board(level);
    float smallest = 1;
    auto red = board.block(0, 2);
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
    TestBoard board("  Y\n  B\n  R\n  G\n  .\n  .\n", "sectors: 1,4-6 1, 1,1-3 2\ngenerators: 1,6 1,3\n");
    board.settle();
    EXPECT_EQ(board.rows(), "Y\nB\nR\nG\n.\n.\n") << "the others wait for their turn";
    board.grid->ActivateSector(1);
    board.settle();
    EXPECT_EQ(board.rows().substr(6), "B\nR\nG\n");
}

}
