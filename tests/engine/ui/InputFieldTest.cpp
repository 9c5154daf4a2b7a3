/*
 * Checks how an input field takes the focus, typed text and pasted text, and how it calls up a
 * phone's keyboard. The SDL functions defined here write what they are asked into one shared
 * string, which the first test reads after focusing and after each way of leaving the field. The
 * other tests feed input events and let frames pass before they look at the text.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestEngine.h"

#include <SDL2/SDL_keyboard.h>
#include <gtest/gtest.h>

// What SDL is asked for on a phone whose system counts two pixels as one unit.
static std::string keyboard;
extern "C" {
SDL_bool SDL_HasScreenKeyboardSupport() { return SDL_TRUE; }
SDL_Window* SDL_GetKeyboardFocus() { return reinterpret_cast<SDL_Window*>(&keyboard); }
void SDL_GetWindowSize(SDL_Window*, int* width, int* height) {
    *width = int(engine::Screen::size().x / 2);
    *height = int(engine::Screen::size().y / 2);
}
// Assigning drops what was noted before, and SDL_StartTextInput appends. So the string ends in
// "open" after a rectangle only if the place was told before the keyboard was started.
void SDL_SetTextInputRect(const SDL_Rect* place) {
    keyboard = engine::Text::format("{0} {1} {2} {3} ", place->x, place->y, place->w, place->h);
}
void SDL_StartTextInput() { keyboard += "open"; }
void SDL_StopTextInput() { keyboard = "closed"; }
}

namespace engine {

TEST(InputFieldTest, bringsAPhonesKeyboardWhichLeavesItToBeSeen) {
    TestEngine engine;
    auto camera = SceneNode::create("Camera");
    camera->tag = "MainCamera";
    camera->add<Camera>();
    auto canvas = SceneNode::create("Canvas");
    canvas->add<Canvas>();
    auto node = SceneNode::create("Field", canvas);
    auto rect = node->add<UiRect>();
    rect->setSizeDelta({200, 40});
    rect->setAnchoredPosition({0, -300});
    auto field = node->add<InputField>();
    engine.frames(1);
    for (auto [end, way] :
         {std::pair{"Return", +[](InputField&) { Input::simulate().key(Key::Return); }},
          {"a tap elsewhere",
           [](InputField&) {
               Input::simulate().tap({10, 10});
           }},
          {"its window closes", [](InputField& field) { field.node()->setActive(false); }}}) {
        field->focus();
        // On a screen of 1280 x 720 the field spans 540 to 740 across and 640 to 680 from the top.
        // Halved into the system's units that is 270, 320, 100 wide and 20 high.
        EXPECT_EQ(keyboard, "270 320 100 20 open");
        way(*field);
        engine.frames(1);
        EXPECT_EQ(keyboard, "closed") << end;
    }
}

TEST(InputFieldTest, takesWhatIsTypedWhileItHasTheCaret) {
    TestEngine engine;
    auto field = SceneNode::create("Field")->add<InputField>();
    field->label = SceneNode::create("Text")->add<Label>();
    // The limit counts letters, not bytes: in UTF-8 the four Cyrillic letters typed below take
    // eight.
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
    // The field isn't focused yet, so this must be lost and not kept for later.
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
    // The carriage return and the line feed become a space each, and the line break at the end is
    // dropped.
    EXPECT_EQ(field->text(), "{\"id\": 1}  {\"id\": 2}") << "in one line";
    // No KeyUp follows, so the key counts as held, and its repeats have two seconds to remove 20
    // letters.
    Input::add({.kind = InputEvent::Kind::KeyDown, .key = Key::Backspace});
    engine.seconds(2);
    EXPECT_EQ(field->text(), "") << "it goes as long as the key is held";
}

}
