#include "presentation/popups/ChoicePopup.h"

namespace game {

DESCRIBE(ChoicePopup) {
    d.base<VexelUIPopup>();
    d.field("texts", &ChoicePopup::texts);
    d.call("Choose", &ChoicePopup::Choose);
}

void ChoicePopup::ObjectiveInit(const PopupArguments& arguments) {
    for (size_t i = 0; i < std::min(arguments.size(), texts.size()); ++i)
        texts[i]->text = arguments[i].to<std::string>();
}

void ChoicePopup::Choose(const std::string& answer) {
    answer_ = answer;
    onCloseButton();
}

std::string ChoicePopup::AnswerOf(const Ref<Popup>& popup) {
    auto question = popup.as<ChoicePopup>();
    return question ? question->answer_ : "";
}

Action<Ref<Popup>> ChoicePopup::Texts(std::vector<std::string> texts) {
    return [texts](const Ref<Popup>& popup) {
        popup->ObjectiveInit(PopupArguments(texts.begin(), texts.end()));
    };
}

}
