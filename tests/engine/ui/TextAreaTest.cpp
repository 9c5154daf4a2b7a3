/*
 * Checks editing in a text area of several lines: where the caret goes, what keys remove or join,
 * and how marked text is copied, cut and replaced. The fixture makes the area and keeps the last
 * text its listener was told in heard. A press and release on the area must come first, since
 * without a caret typing is ignored.
 */
#include "engine/ui/TextArea.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

class TextAreaTest : public testing::Test {
protected:
    TextAreaTest() {
        auto node = SceneNode::create("Text");
        node->add<UiRect>()->setSizeDelta({400, 240});
        area = node->add<TextArea>();
        area->onChange.add([this](const std::string& text) { heard = text; });
    }
    void type(const char* text) {
        Input::add({.kind = InputEvent::Kind::Text, .text = text});
        engine.frames(1);
    }
    // The key goes down and up again within two frames. A key that must stay down, such as Shift,
    // is sent as separate events instead.
    void press(Key key) {
        Input::simulate().key(key);
        engine.frames(2);
    }

    // Declared first, so the engine is there before the constructor's body makes nodes, and it
    // goes last.
    TestEngine engine;
    Ref<TextArea> area;
    std::string heard;
};

}

TEST_F(TextAreaTest, isWrittenInWhereTheCaretIs) {
    area->setText("Мыс\nboard:\n    o o");
    type("x");
    EXPECT_EQ(heard, "") << "it has no caret yet";
    area->onDown({});
    area->onUp({});
    press(Key::End);
    press(Key::Backspace);
    EXPECT_EQ(heard, "Мы\nboard:\n    o o") << "a whole letter";
    press(Key::Return);
    type("a");
    EXPECT_EQ(heard, "Мы\na\nboard:\n    o o");
    press(Key::Left);
    press(Key::Backspace);
    EXPECT_EQ(heard, "Мыa\nboard:\n    o o") << "lines are joined";
    // The caret stands between ы and a, so the first Delete takes the a and the second the line
    // break after it.
    press(Key::Delete);
    press(Key::Delete);
    EXPECT_EQ(heard, "Мыboard:\n    o o");
    press(Key::Down);
    press(Key::Home);
    type("\n#\n");
    EXPECT_EQ(area->text(), "Мыboard:\n\n#\n    o o");
    area->setText("");
    type("b");
    EXPECT_EQ(area->text(), "b");
}

TEST_F(TextAreaTest, copiesAndPastesWhatIsMarked) {
    area->setText("name: Мыс\nmoves: 20");
    area->onDown({});
    area->onUp({});
    press(Key::Copy);
    EXPECT_EQ(Device::clipboard(), "") << "nothing is marked";
    // Shift stays down until its KeyUp below, so Down marks the first line with its break and
    // Right adds the m.
    Input::add({.kind = InputEvent::Kind::KeyDown, .key = Key::Shift});
    press(Key::Down);
    press(Key::Right);
    Input::add({.kind = InputEvent::Kind::KeyUp, .key = Key::Shift});
    press(Key::Cut);
    EXPECT_EQ(Device::clipboard(), "name: Мыс\nm");
    EXPECT_EQ(heard, "oves: 20");
    press(Key::End);
    press(Key::Paste);
    EXPECT_EQ(heard, "oves: 20name: Мыс\nm");
    press(Key::SelectAll);
    press(Key::End);
    type("!");
    EXPECT_EQ(heard, "oves: 20name: Мыс\nm!") << "an arrow lets go of what was marked";
    press(Key::SelectAll);
    press(Key::Paste);
    EXPECT_EQ(heard, "name: Мыс\nm");
}

TEST_F(TextAreaTest, theCaretStaysInItsLine) {
    area->setText("moves: 20\nboard:\n    o o");
    area->onDown({});
    area->onUp({});
    press(Key::Down);
    press(Key::End);
    // Two lines come in above "board:", so the caret must move from the second line to the fourth,
    // still at its end.
    area->setText("moves: 20\nwall: 1,1 up\nlegend: q = squid\nboard:\n    o o");
    type("#");
    EXPECT_EQ(heard, "moves: 20\nwall: 1,1 up\nlegend: q = squid\nboard:#\n    o o");
}

}
