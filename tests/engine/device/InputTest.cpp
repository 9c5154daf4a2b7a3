#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

std::string phases() {
    std::string text;
    for (const Touch& touch : Input::touches())
        text += std::to_string(touch.finger) + "BMSEC"[int(touch.phase)];
    return text;
}

TEST(Input, showsTheBeginningAndTheEndOfAQuickTap) {
    TestEngine engine;
    Input::simulate().tap({10, 20});
    Input::simulate().tap({30, 40});
    std::vector<std::string> seen;
    for (int i = 0; i < 5; ++i) {
        engine.frames(1);
        seen.push_back(phases());
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"0B", "0E", "0B", "0E", ""}));
}

TEST(Input, ofTapsThatPileUpWhileTheGameStandsStillTwoCount) {
    TestEngine engine;
    for (int i = 0; i < 6; ++i) Input::simulate().tap({10, 20});
    Input::simulate().press({50, 50}, 1);
    std::string seen;
    for (int i = 0; i < 8; ++i) {
        engine.frames(1);
        seen += phases() + " ";
    }
    EXPECT_EQ(seen, "0B1B 0E1S 1S0B 1S0E 1S 1S 1S 1S ");
}

TEST(Input, followsEachFinger) {
    TestEngine engine;
    auto& script = Input::simulate();
    script.press({0, 0}, 1);
    engine.frames(1);
    script.press({50, 50}, 2);
    script.drag({3, 4}, 1);
    script.drag({6, 8}, 1);
    engine.frames(1);
    EXPECT_EQ(phases(), "1M2B");
    EXPECT_EQ(Input::touches()[0].movement, Vec2(6, 8));
    script.release(1);
    engine.frames(1);
    EXPECT_EQ(phases(), "1E2S");
    engine.frames(1);
    EXPECT_EQ(phases(), "2S");
    EXPECT_FALSE(Input::isDown()) << "the second finger is no pointer";
}

TEST(Input, aFingerWhoseReleaseGotLostServesAgain) {
    TestEngine engine;
    auto& script = Input::simulate();
    script.press({10, 20});
    engine.frames(2);
    script.tap({30, 40});
    std::string seen;
    for (int i = 0; i < 4; ++i) {
        engine.frames(1);
        seen += phases() + " ";
    }
    EXPECT_EQ(seen, "0C 0B 0E  ");
}

TEST(Input, aFingerThatTheSystemTakesAwayHasNotTapped) {
    TestEngine engine;
    Input::simulate().press({10, 20});
    engine.frames(1);
    Input::simulate().release(); // some systems say so, too
    engine.pause();
    engine.resume(60);
    std::string seen;
    for (int i = 0; i < 2; ++i) {
        engine.frames(1);
        seen += phases() + " ";
    }
    EXPECT_EQ(seen, "0C  ");
}

// A phone's keyboard corrects a word at once; and after a long frame the field was touched in the same one.
TEST(Input, whatIsTypedKeepsItsOrder) {
    TestEngine engine;
    Input::simulate().tap({10, 20});
    auto type = [](const char* text) { Input::add({.kind = InputEvent::Kind::Text, .text = text}); };
    type("t");
    for (int i = 0; i < 2; ++i) Input::simulate().key(Key::Backspace);
    type("he");
    type("y");
    Input::simulate().key(Key::Return);
    std::string seen; // as a text field takes it: in each frame the letters first
    for (int i = 0; i < 7; ++i) {
        engine.frames(1);
        if (Input::wentUp()) seen += "tap ";
        seen += Input::typed();
        if (Input::keyWentDown(Key::Backspace)) seen += "<";
        if (Input::keyWentDown(Key::Return)) seen += ".";
    }
    EXPECT_EQ(seen, "tap t<<hey.");
}

TEST(Input, keysGoDownForAFrame) {
    TestEngine engine;
    Input::simulate().key(Key::Back);
    engine.frames(1);
    EXPECT_TRUE(Input::keyWentDown(Key::Back) && Input::key(Key::Back));
    engine.frames(1);
    EXPECT_FALSE(Input::keyWentDown(Key::Back) || Input::key(Key::Back));
}

}
