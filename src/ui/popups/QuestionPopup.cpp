/*
 * Turns the opener's arguments into a message and a row of buttons, and keeps the number of the
 * pressed one as the answer. Each button stores its number and closes the popup through the same
 * handler.
 */
#include "ui/popups/QuestionPopup.h"

namespace game {

DESCRIBE(QuestionPopup) {
    d.base<VexelUIPopup>();
    d.field("messageText", &QuestionPopup::messageText);
    d.field("button", &QuestionPopup::button);
    d.field("otherButton", &QuestionPopup::otherButton);
}

void QuestionPopup::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return;
    isAsked_ = true;
    if (messageText && arguments[0].is<std::string>()) say(arguments[0].as<std::string>());
    auto blueprint = (otherButton ? otherButton : button)->node();
    // With {"LeaveLevel", "Stay", "Leave"} the loop makes one copy, "Leave" with answer 1; "Stay"
    // goes to the first button below, with answer 0. That one is bound last, after the copies are
    // taken.
    for (size_t i = 2; i < arguments.size(); ++i)
        bind(instantiate(blueprint, blueprint->parent())->get<Button>(), int(i) - 1,
             arguments[i].as<std::string>());
    if (otherButton) otherButton->node()->setActive(false);
    bind(button, 0, arguments.size() > 1 ? arguments[1].as<std::string>() : "");
}

// No key has a blank in it.
void QuestionPopup::say(const std::string& message) {
    messageText->setValue(message);
    messageText->setEnabled(message.find(' ') == message.npos);
}

void QuestionPopup::onStart() {
    VexelUIPopup::onStart();
    // Nobody asked anything, but the button still needs its handler to close the popup.
    if (!isAsked_) objectiveInit({std::string()});
}

void QuestionPopup::bind(const Ref<Button>& button, int answer, const std::string& key) {
    button->onClick.add({this, [this, answer] {
                             // Stored before closing, so that whoever reads the answer at the
                             // close gets this one.
                             answer_ = answer;
                             onCloseButton();
                         }});
    if (auto text = button->node()->inChildren<UILocalize>(Inactive::Include)) text->setValue(key);
}

}
