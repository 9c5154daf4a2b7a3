/*
 * Builds small boards from text and asks the current sector which places lie around a given one,
 * where blocks enter and come to rest, and how the grid moves on to its next sector. In the
 * pictures the last row is row 0, and level lines such as "wall: 1,2 up" count from 1 while the
 * code counts from 0. Lists turned into text are compared in order, others by size.
 */
#include "core/registry/SceneComponentProvider.h"
#include "level/views/ILevelCamera.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

const std::string fiveByFive = "  o o o o o\n  o o o o o\n  o o o o o\n  o o o o o\n  o o o o o\n";

std::string places(const CellPositions& positions) {
    std::string text;
    for (auto& position : positions) text += IntVector2(*position).toString();
    return text;
}

}

TEST(GridSector, knowsWhatLiesAround) {
    TestBoard board(fiveByFive);
    auto& sector = board.grid->currentSector();
    auto& middle = board.at(2, 2);
    EXPECT_EQ(sector.getNeighbourCellPositionsForced(board.at(0, 0)).size(), 3);
    EXPECT_EQ(places(sector.getOrthogonalNeighbourCellPositions(middle)), "[2,3][3,2][2,1][1,2]");
    EXPECT_EQ(sector.getCellPositionInRadius(middle, 0, false).size(), 1);
    EXPECT_EQ(sector.getCellPositionInRadius(middle, 1, false).size(), 9);
    // The whole square of 25 loses its four corners at this radius, while the 9 at radius 1 still
    // have theirs.
    EXPECT_EQ(sector.getCellPositionInRadius(middle, 2, false).size(), 21);
    EXPECT_EQ(places(sector.getCellPositionInRadiusFixed(middle, 0, false)), "[2,2]");
    // The fixed variant gives just the ring without the middle, from the lower left corner along
    // the bottom and round: 8 places here, 25 - 9 = 16 at radius 2.
    EXPECT_EQ(places(sector.getCellPositionInRadiusFixed(middle, 1, false)),
              "[1,1][2,1][3,1][3,2][3,3][2,3][1,3][1,2]");
    EXPECT_EQ(sector.getCellPositionInRadiusFixed(middle, 2, false).size(), 16);
    // Starts at the place itself and goes outward by turns, above and then below, until the edge
    // ends one side. With width 3 and the other direction it gives three full rows of five.
    EXPECT_EQ(places(sector.getCellPositionInStrip(board.at(1, 1), 1, true)), "[1,1][1,2][1,0][1,3][1,4]");
    EXPECT_EQ(sector.getCellPositionInStrip(board.at(0, 1), 3, false).size(), 15);

    // Kept in a variable so that the place stays locked for the checks below; the forced calls
    // still return it.
    Lock lock = board.at(2, 3).lock();
    EXPECT_FALSE(sector.getCellPosition(2, 3));
    EXPECT_TRUE(sector.getCellPositionForced(2, 3));
    EXPECT_EQ(places(sector.getOrthogonalNeighbourCellPositions(middle)), "[3,2][2,1][1,2]");
    EXPECT_EQ(sector.getOrthogonalNeighbourCellPositionsForced(middle).size(), 4);
    board.block(2, 1)->destroySelf();
    // One of the nine is locked and another has lost its block by now, yet a single place drops
    // out, and the last argument brings it back.
    EXPECT_EQ(sector.getCellPositionInRadius(middle, 1, false).size(), 8);
    EXPECT_EQ(sector.getCellPositionInRadius(middle, 1, true).size(), 9);
}

TEST(GridSector, knowsWhereBlocksComeFromAndGo) {
    TestBoard board("  o o\n  o o\n  o -\n  o o\n", "wall: 1,2 up\ngravity: 2,1 left\n");
    auto& sector = board.grid->currentSector();
    EXPECT_EQ(places(sector.startCellPositions()), "[0,3][1,3][0,1][1,0]")
        << "under a wall and beside a hole, too";
    // (1,2) ends a fall because the hole is below it. (0,2) is not listed although a wall closes
    // its lower side, and it keeps its link to (0,1).
    EXPECT_EQ(places(sector.finalCellPositions()), "[1,2][0,0][1,0]");
    EXPECT_EQ(board.at(0, 2).cpFallTo, &board.at(0, 1));
    EXPECT_EQ(board.at(0, 2).fallDir, GravityDir::Down);
    EXPECT_FALSE(board.at(0, 0).fallDir);
}

TEST(GridSector, thePlayMovesOnWhenTheBoardIsAtRest) {
    struct Camera : Scriptlet, ILevelCamera {
        Action<> arrived;
        // Holds the callback back, so that the test decides when the camera arrives.
        void focusSmoothly(Rect, Action<> then) override { arrived = std::move(then); }
    };
    TestBoard board("  o o o\n  o o o\n  o o o\n  o o o\n  o o o\n  o o o\n",
                    "sectors: 1-3,1-3 7, 1-3,4-6 9\n");
    struct Session : TestSession {
        Action<> atRest;
        void waitForNothingToHappen(Action<> action) override { atRest = std::move(action); }
    };
    auto camera = SceneNode::create("Camera")->add<Camera>();
    SceneComponentProvider::registerComponent<ILevelCamera>(camera);
    auto session = SceneNode::create("Session")->add<Session>();
    SceneComponentProvider::registerComponent<AbstractInGameCycleController>(session);
    std::vector<std::string> told;
    board.grid->gridSectorIsGoingToChange.add([&] { told.push_back("going"); });
    board.grid->gridSectorChanged.add([&] { told.push_back("there"); });

    EXPECT_EQ(board.at(1, 4).currentSectorLocalRow, -1);
    board.grid->goToNextSector();
    // Frames alone change nothing: the sector changes one frame after the session has reported
    // rest.
    board.engine.frames(5);
    EXPECT_EQ(board.grid->currentSector().sectorID(), 0) << "something happens still";
    session->atRest();
    board.engine.frames(1);
    EXPECT_EQ(board.grid->currentSector().sectorID(), 1);
    // Row 4 of the board is row 4 - 3 = 1 of the second sector; before the change it was -1.
    EXPECT_EQ(board.at(1, 4).currentSectorLocalRow, 1);
    EXPECT_FALSE(board.at(1, 1).isInActiveSector());
    EXPECT_EQ(told, std::vector<std::string>{"going"});
    camera->arrived();
    EXPECT_EQ(told.back(), "there");
    EXPECT_GT(board.at(1, 1).node()->position().x, 1000) << "out of sight";
    EXPECT_LT(board.at(1, 4).node()->position().x, 1000);
    EXPECT_FALSE(board.grid->hasNextSector());
    board.grid->goToNextSector();
    // With no sector left the call raises neither event, so the list stays at "going" and "there".
    EXPECT_EQ(told.size(), 2);
}

}
