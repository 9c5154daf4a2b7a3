/*
 * Fills the labels from the arguments, keeps the answer that a button passes to Choose and closes;
 * answerOf reads it from the popup afterwards.
 */
#include "presentation/popups/ChoicePopup.h"

namespace game {

DESCRIBE(ChoicePopup) {
    d.base<VexelUIPopup>();
    d.field("texts", &ChoicePopup::labels);
    d.call("Choose", &ChoicePopup::choose);
}

void ChoicePopup::objectiveInit(const PopupArguments& arguments) {
    // The shorter list decides: with three labels and two texts the third label keeps its template
    // text.
    for (size_t i = 0; i < std::min(arguments.size(), labels.size()); ++i)
        labels[i]->text = arguments[i].to<std::string>();
}

void ChoicePopup::choose(const std::string& answer) {
    answer_ = answer;
    onCloseButton();
}

std::string ChoicePopup::answerOf(const Ref<Popup>& popup) {
    auto question = popup.as<ChoicePopup>();
    return question ? question->answer_ : "";
}

Action<Ref<Popup>> ChoicePopup::texts(std::vector<std::string> texts) {
    return [texts](const Ref<Popup>& popup) {
        popup->objectiveInit(PopupArguments(texts.begin(), texts.end()));
    };
}

}
