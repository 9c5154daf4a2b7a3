/*
 * Simulated fingers and keys act on a small board, and the tests compare the text that the
 * controller's events leave behind. The fixture sets up a camera, since touches are given in
 * screen points, and writes each reported swap or fired bonus into one string. Its listeners only
 * note a swap and do not carry it out, so the blocks stay where they are and one test can drag the
 * same block repeatedly. Frames must run between press, drag and release for the controller to see
 * each of them.
 */
#include "level/session/GridInputController.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class GridInputTest : public testing::Test {
protected:
    // The last text line is row 0, so 1,0 is the yellow block in the bottom row and 1,1 the bonus
    // in the middle.
    GridInputTest() : board("  R G B\n  G f Y\n  B Y R\n", "legend: f = fireworkBlockView\n") {
        auto camera = SceneNode::create("Camera")->add<Camera>();
        // The tag has to be set for Camera::main(), which point() uses to turn cells into screen
        // points.
        camera->node()->tag = "MainCamera";
        camera->node()->setPosition({0, 0, -10});
        camera->orthographic = true;
        input = board.grid->node()->add<GridInputController>();
        input->init(board.grid, lock);
        input->finishSelectionEventHandler.add({[this](Ref<CellPosition> first, Ref<CellPosition> second) {
            heard += name(*first) + " to " + name(*second);
        }});
        input->doubleTapUsedEvent.add({[this](Ref<CellPosition> place) { heard += "fire " + name(*place); }});
        board.engine.frames(1);
    }
    static std::string name(const CellPosition& position) {
        return std::to_string(position.globalCol) + "," + std::to_string(position.globalRow);
    }
    // In cells from the lower left one's middle.
    Vec2 point(float column, float row) {
        Vec3 place = board.at(0, 0).node()->position();
        return Camera::main()
            ->worldToScreen(place + Vec3(column * board.grid->cellWidth, row * board.grid->cellHeight))
            .xy();
    }
    // Unlike drag(), this leaves the noted text alone, so the results of several taps add up.
    void tap(int column, int row) {
        Input::simulate().tap(point(float(column), float(row)));
        board.engine.frames(3);
    }
    // The way is relative to the start: from 1,0 by 0.4,0.1 the finger ends at 1.4,0.1. The text
    // is cleared first, so only this drag is returned.
    std::string drag(Vec2 from, Vec2 way) {
        heard.clear();
        Input::simulate().press(point(from.x, from.y));
        board.engine.frames(2);
        Input::simulate().drag(point(from.x + way.x, from.y + way.y));
        board.engine.frames(2);
        Input::simulate().release();
        board.engine.frames(10);
        return heard;
    }

    TestBoard board;
    Lockable lock;
    Ref<GridInputController> input;
    std::string heard;
};

}

TEST_F(GridInputTest, aToolHearsWhereTheFingerIsAndWhereItLetsGo) {
    // The swaps stay locked as long as this object lives, which is why no swap shows up in the
    // texts below.
    Lock tool = input->lockSwaps();
    for (auto& place : board.grid->globalCellPositionList())
        place->onTouchEnterEvent.add(
            {[this](const Ref<CellPosition>& one) { heard += " in " + name(*one); }});
    input->pointerReleased.add(
        {[this](const Ref<CellPosition>& one) { heard += one ? " at " + name(*one) : " beside"; }});
    EXPECT_EQ(drag({1, 0}, {0, 1}), " in 1,0 in 1,1 at 1,1");
    // Row 10 is far off the board, so the release arrives with an empty place.
    EXPECT_EQ(drag({1, 1}, {0, 9}), " in 1,1 beside")
        << "a press enters the place that was touched last, too";
}

TEST_F(GridInputTest, aSecondFingerDoesNotTouchTheToolOfTheFirst) {
    Input::simulate().press(point(0, 0));
    board.engine.frames(2);
    // The lock is taken while the first finger is down, and from then on that finger alone aims
    // the tool until it lets go.
    Lock tool = input->lockSwaps();
    input->pointerReleased.add(
        {[this](const Ref<CellPosition>& one) { heard += one ? " at " + name(*one) : " beside"; }});
    Input::simulate().press(point(2, 2), 1);
    board.engine.frames(2);
    Input::simulate().release(1);
    board.engine.frames(2);
    EXPECT_EQ(heard, "");
    Input::simulate().drag(point(1, 0));
    board.engine.frames(2);
    Input::simulate().release();
    board.engine.frames(2);
    EXPECT_EQ(heard, " at 1,0");
    tap(2, 1);
    EXPECT_EQ(heard, " at 1,0 at 2,1") << "a tool that was tapped is aimed by any finger";
}

TEST_F(GridInputTest, aDragBeyondAPartOfACellSwaps) {
    // The pull has to pass a limit that lies between these two drags: 0.2 of a cell is too little,
    // 0.4 is enough.
    EXPECT_EQ(drag({1, 0}, {0.2f, 0.1f}), "");
    EXPECT_EQ(board.at(1, 0).block()->node()->localPosition(), Vec3()) << "it goes back";
    EXPECT_EQ(drag({1, 0}, {0.4f, 0.1f}), "1,0 to 2,0");
    EXPECT_EQ(drag({1, 0}, {0.4f, 0.4f}), "1,0 to 1,1") << "the diagonal is upright";
    EXPECT_EQ(drag({1, 0}, {0, -0.5f}), "") << "there is nothing below";
    // Held to the end of the test, so this check has to come last.
    Lock busy = lock.lock();
    EXPECT_EQ(drag({1, 0}, {0.4f, 0.1f}), "");
}

TEST_F(GridInputTest, aPullAtWhatCantMoveIsToldOnce) {
    input->pullRefused.add({[this](Ref<CellPosition> place, IntVector2 way) {
        heard += name(*place) + " by " + std::to_string(way.x) + "," + std::to_string(way.y);
    }});
    board.at(1, 0).block()->unShufflable_ = true;
    EXPECT_EQ(drag({1, 0}, {0.05f, 0}), "") << "a tap that slips a little";
    // The finger rests for frames beyond the limit, yet the text holds one report, with the way as
    // a step of one cell.
    EXPECT_EQ(drag({1, 0}, {0.1f, 0.4f}), "1,0 by 0,1");
    EXPECT_EQ(drag({0, 0}, {0.2f, 0}), "") << "this one follows the finger";
}

TEST_F(GridInputTest, tapsOnTwoNeighboursSwapThemAndTwoOnABonusFireIt) {
    tap(0, 0);
    tap(2, 2); // too far: selected in its place
    tap(2, 1);
    EXPECT_EQ(heard, "2,2 to 2,1");
    heard.clear();
    // 2,1 and 1,1 are neighbours, so a selection left over from the swap would have made another
    // one here. The third tap finds the pair used up and does not fire again.
    tap(1, 1);
    tap(1, 1);
    tap(1, 1);
    EXPECT_EQ(heard, "fire 1,1");
}

TEST_F(GridInputTest, arrowKeysLeadToABlockAndSwapItWhileSpaceIsHeld) {
    auto press = [&](Key key) {
        Input::simulate().key(key);
        board.engine.frames(2);
    };
    for (Key key : {Key::Down, Key::Down, Key::Right}) press(key); // the first one only shows where one is
    press(Key::Space);
    EXPECT_EQ(heard, "");
    press(Key::Space);
    EXPECT_EQ(heard, "fire 1,1");
    heard.clear();
    // Firing hides the mark, so this arrow only shows it again at 1,1. Had it moved, the swap
    // would start from 2,1.
    press(Key::Right);
    // A key down without its key up keeps Space held during the next arrow.
    Input::add({.kind = InputEvent::Kind::KeyDown, .key = Key::Space});
    press(Key::Left);
    EXPECT_EQ(heard, "1,1 to 0,1");
}

TEST_F(GridInputTest, lockedPlacesCantBeSelected) {
    // Locks on one place are counted: it opens only after both are released, and until then it can
    // neither be dragged nor be swapped with.
    Lock first = input->lockCellPosition(board.at(1, 0)), second = input->lockCellPosition(board.at(1, 0));
    first.release();
    EXPECT_EQ(drag({1, 0}, {0.5f, 0}), "");
    EXPECT_EQ(drag({0, 0}, {0.5f, 0}), "");
    second.release();
    EXPECT_NE(drag({0, 0}, {0.5f, 0}), "");
}

}
