#include "engine/ui/TextArea.h"

#include "engine/device/Input.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

TEST(TextAreaTest, isWrittenInWhereTheCaretIs) {
    TestEngine engine;
    auto node = SceneNode::create("Text");
    node->add<UiRect>()->setSizeDelta({400, 240});
    auto area = node->add<TextArea>();
    area->setText("Мыс\nboard:\n    o o");
    std::string heard;
    area->onChange.add([&](const std::string& text) { heard = text; });
    auto type = [&](const char* text) {
        Input::add({.kind = InputEvent::Kind::Text, .text = text});
        engine.frames(1);
    };
    auto press = [&](Key key) {
        Input::add({.kind = InputEvent::Kind::KeyDown, .key = key});
        Input::add({.kind = InputEvent::Kind::KeyUp, .key = key});
        engine.frames(2);
    };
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

}
