/*
 * Shows a question by switching its node on and holds what both answers do until a button or key
 * picks one. Asking again replaces text and actions.
 */
#include "tools/editor/EditorQuestion.h"

#include "engine/device/Input.h"

namespace game {

DESCRIBE(EditorQuestion) {
    d.base<Scriptlet>();
    d.field("asked", &EditorQuestion::asked);
    d.field("first", &EditorQuestion::first);
    d.field("second", &EditorQuestion::second);
    d.field("field", &EditorQuestion::field);
    d.call("AnswerFirst", &EditorQuestion::answerFirst);
    d.call("AnswerSecond", &EditorQuestion::answerSecond);
}

void EditorQuestion::ask(const std::string& text, Answer one, Answer other) {
    asked->text = text;
    first->text = one.text;
    second->text = other.text;
    onFirst_ = std::move(one.chosen);
    onSecond_ = std::move(other.chosen);
    field->node()->setActive(false);
    node()->setActive(true);
}

void EditorQuestion::askForNumber(const std::string& text, Answer one, Answer other) {
    // ask() hides the field, so it's shown after that, and gets the focus once it is active.
    ask(text, std::move(one), std::move(other));
    field->node()->setActive(true);
    field->setText("");
    field->focus();
}

void EditorQuestion::answer(Action<> chosen) {
    // Closed before the action runs, so that the action may ask the next question without having
    // it closed.
    node()->setActive(false);
    chosen();
}

void EditorQuestion::onFrame() {
    if (Input::keyWentDown(Key::Return))
        answerFirst();
    else if (Input::keyWentDown(Key::Back))
        node()->setActive(false);
}

}
