/*
 * Collects typed letters in text_ and shows them through the label. focus() opens the keyboard and
 * from then on onFrame() calls type(), which passes each change through setText(), so the limit
 * and onChange hold for typing, pasting and deleting alike. Return, a touch elsewhere or disabling
 * leads to end(), which closes the keyboard and raises onEnd.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HeldKey.h"
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(InputField) {
    d.base<Selectable>();
    d.field("label", &InputField::label);
    d.field("limit", &InputField::limit);
    d.field("readOnly", &InputField::readOnly);
    d.field("text", &InputField::text_);
}

void InputField::setText(std::string text) {
    auto letters = Text::letters(text);
    // Counted and cut in letters, not bytes, so none is split.
    if (limit > 0 && int(letters.size()) > limit) text = Text::fromLetters(letters.substr(0, size_t(limit)));
    // The new text is stored before onChange is raised, so listeners that ask text() already see
    // it.
    if (text == std::exchange(text_, text)) return;
    onChange.raise(text_);
}

// On the screen.
static Rect placeOf(const SceneNode& node) {
    auto canvas = node.inParents<Canvas>();
    auto camera = canvas ? canvas->shownBy() : nullptr;
    auto rect = node.get<UiRect>();
    if (!camera || !rect) return {};
    auto corner = [&](Vec2 local) { return camera->worldToScreen(node.toWorld(local)).xy(); };
    Vec2 min = corner(rect->rect().min());
    return {min, corner(rect->rect().max()) - min};
}

void InputField::focus() {
    if (readOnly || !isUsable()) return;
    isFocused_ = true;
    Keyboard::open(placeOf(*node()));
}

void InputField::onFrame() {
    Selectable::onFrame();
    if (isFocused_) type();
    // The caret shows for 0.6 of each second, by the clock that game speed doesn't change.
    bool hasCaret = isFocused_ && std::fmod(Time::unscaled(), 1) < 0.6;
    if (label) label->text = hasCaret ? text_ + "|" : text_;
}

static std::string pasted() {
    std::string text = Text::trim(Device::clipboard());
    // Line breaks and tabs become spaces, as the field has one line. Without the cast, bytes of
    // letters beyond ASCII could count as negative and be replaced too.
    std::ranges::replace_if(
        text, [](char letter) { return uint8_t(letter) < ' '; }, ' ');
    return text;
}

void InputField::type() {
    static HeldKey keys; // one field at a time has the caret
    if (!Input::typed().empty()) setText(text_ + Input::typed());
    if (keys.isPressed(Key::Paste)) setText(text_ + pasted());
    if (keys.isPressed(Key::Backspace) && !text_.empty()) {
        auto letters = Text::letters(text_);
        setText(Text::fromLetters(letters.substr(0, letters.size() - 1)));
    }
    bool isElsewhere = Input::wentDown() && state() != State::Pressed;
    if (Input::keyWentDown(Key::Return) || isElsewhere) end();
}

void InputField::end() {
    // Makes a second call do nothing, so onDisable() may call it without asking, and onEnd comes
    // once for each focus.
    if (!std::exchange(isFocused_, false)) return;
    Keyboard::close();
    onEnd.raise(text_);
}

void InputField::onDisable() {
    Selectable::onDisable();
    end();
}

}
