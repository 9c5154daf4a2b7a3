/*
 * Checks that a drawn board turns pointer input into begin, move and end events that name places
 * on the board. The handlers write into one string as the events come, so a single comparison
 * covers their order, their places and whether a stroke paints or takes off. Frames run after each
 * input step so that the board can notice it.
 */
#include "tools/editor/DrawnBoard.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"
#include "tools/editor/LevelDraft.h"

namespace game {

TEST(DrawnBoard, tellsWhereThePointerPaintsAndTakesOff) {
    TestGame engine;
    auto eye = SceneNode::create("Camera");
    eye->tag = "MainCamera";
    eye->add<Camera>();
    auto canvas = SceneNode::create("Canvas");
    canvas->add<Canvas>();
    auto node = SceneNode::create("Board", canvas);
    node->add<UiRect>()->setSizeDelta({600, 600});
    auto board = node->add<DrawnBoard>();
    board->board = LevelDraft("board:\n    o o o o\n    o o o o\n    o o o o\n").board();
    std::string heard;
    board->onBegin.add(
        [&](IntVector2 place, bool takesOff) { heard += (takesOff ? "off" : "on") + place.toString(); });
    board->onMove.add([&](IntVector2 place) { heard += place.toString(); });
    board->onEnd.add([&] { heard += ";"; });
    engine.frames(2);

    auto& hand = Input::simulate();
    hand.press(board->pointOf({0, 0}));
    engine.frames(2);
    // The pointer jumps from column 0 to 3 at once, yet the places 1 and 2 in between must be
    // reported too, or quick strokes would have gaps.
    hand.drag(board->pointOf({3, 0})); // as a quick mouse does
    engine.frames(2);
    hand.release();
    engine.frames(2);
    EXPECT_EQ(heard, "on[0,0][1,0][2,0][3,0];");

    heard.clear();
    // The second button takes off. The pointer still rests where the drag ended, so the place is
    // [3,0], and as it doesn't move no further place follows.
    Input::setButton("mouse 1", true);
    engine.frames(2);
    Input::setButton("mouse 1", false);
    engine.frames(2);
    EXPECT_EQ(heard, "off[3,0];");
}

}
