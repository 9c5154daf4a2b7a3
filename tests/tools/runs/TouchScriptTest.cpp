/*
 * Checks that a script of touches presses, drags and releases in the frames it names, skips
 * remarks and empty lines, and refuses a line it can't read.
 */
#include "tools/runs/TouchScript.h"

#include "engine/device/Input.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

TEST(TouchScript, touchesInItsFrames) {
    TestEngine engine;
    TouchScript script("# a swipe\n2 press 10 20\n3 drag 30 20\n4 release # done\n\n");
    auto pointer = [&](int frame) {
        script.play(frame);
        engine.frames(1);
        return std::tuple(Input::isDown(), Input::pointer().x);
    };
    EXPECT_EQ(pointer(1), std::tuple(false, 0.f));
    EXPECT_EQ(pointer(2), std::tuple(true, 10.f));
    EXPECT_EQ(pointer(3), std::tuple(true, 30.f));
    // After the release the pointer stays where it was last.
    EXPECT_EQ(pointer(4), std::tuple(false, 30.f));
}

TEST(TouchScript, namesALineThatItCannotRead) {
    for (std::string wrong :
         {"tap 5 5", "0 tap 5 5", "5 tap 5", "5 poke 5 5", "5 tap 5 5 x", "5 release 5 5"}) {
        try {
            TouchScript("1 tap 1 1\n" + wrong);
            ADD_FAILURE() << wrong;
        } catch (const Error& error) {
            EXPECT_STREQ(error.what(), "line 2 of the touches is no \"60 tap 640 360\"");
        }
    }
}

}
