#include "engine/ui/InputField.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

TEST(InputFieldTest, takesWhatIsTypedWhileItHasTheCaret) {
    TestEngine engine;
    auto field = SceneNode::create("Field")->add<InputField>();
    field->label = SceneNode::create("Text")->add<Label>();
    field->limit = 4;
    std::string ended;
    field->onEnd.add([&](const std::string& text) { ended += text + ";"; });
    auto type = [&](const char* text) {
        Input::add({.kind = InputEvent::Kind::Text, .text = text});
        engine.frames(1);
    };
    auto press = [&](Key key) {
        Input::add({.kind = InputEvent::Kind::KeyDown, .key = key});
        Input::add({.kind = InputEvent::Kind::KeyUp, .key = key});
        engine.frames(2);
    };
    type("no");
    EXPECT_EQ(field->text(), "");
    field->focus();
    type("Июнь!");
    EXPECT_EQ(field->text(), "Июнь") << "as many letters as it takes";
    press(Key::Backspace);
    EXPECT_EQ(field->text(), "Июн") << "a whole letter";
    EXPECT_EQ(field->label->text, "Июн|");
    press(Key::Return);
    type("x");
    EXPECT_EQ(field->text(), "Июн");
    EXPECT_EQ(ended, "Июн;");
    field->readOnly = true;
    field->focus();
    EXPECT_FALSE(field->isFocused());
}

TEST(InputFieldTest, takesALongTextAndGivesItBack) {
    TestEngine engine;
    auto field = SceneNode::create("Field")->add<InputField>();
    field->focus();
    Device::setClipboard("{\"id\": 1}\r\n{\"id\": 2}\n");
    Input::add({.kind = InputEvent::Kind::KeyDown, .key = Key::Paste});
    Input::add({.kind = InputEvent::Kind::KeyUp, .key = Key::Paste});
    engine.frames(2);
    EXPECT_EQ(field->text(), "{\"id\": 1}  {\"id\": 2}") << "in one line";
    Input::add({.kind = InputEvent::Kind::KeyDown, .key = Key::Backspace});
    engine.seconds(2);
    EXPECT_EQ(field->text(), "") << "it goes as long as the key is held";
}

}
