// What has touched the game can be played again.
#include "tools/runs/chance/TouchNotes.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "tests/support/TestEngine.h"
#include "tools/runs/TouchScript.h"

#include <gtest/gtest.h>

namespace game {

// Plays 12 frames and looks after the engine has run each, so that a touch is noted under the
// number of the frame that made it.
static std::string notesOf(const std::function<void(int)>& play) {
    TestEngine engine;
    TouchNotes notes;
    for (int frame = 1; frame <= 12; ++frame) {
        play(frame);
        engine.frames(1);
        notes.look(frame);
    }
    return notes.text();
}

TEST(TouchNotes, areATouchScript) {
    auto notes = notesOf([](int frame) {
        auto& hand = Input::simulate();
        // The tap is a press now and a release one frame later, which gives the line for frame 3;
        // its finger is written without a number.
        if (frame == 2) hand.tap(Vec2(10, 20)), hand.press({50, 60}, 1);
        if (frame == 5) hand.drag({70, 60}, 1), hand.key(Key::Back);
        if (frame == 8) hand.release(1);
    });
    EXPECT_EQ(notes, "2 press 10 20\n2 press 50 60 1\n3 release\n5 drag 70 60 1\n5 back\n8 release 1\n");
    TouchScript script(notes);
    EXPECT_EQ(notesOf([&](int frame) { script.play(frame); }), notes);
}

}
