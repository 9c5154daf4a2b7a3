// A popup that says something and lets the player choose. Its template has the labels to be filled and buttons that call
// Choose with the answer.
//
//   popups->openPopup("Friends/explain", {.opened = ChoicePopup::texts({"Greta"}), .closed = {this, &X::onHintClosed}});
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/QuestionPopup.h"

namespace game {

class ChoicePopup : public VexelUIPopup, public virtual IQuestionPopup {
public:
    std::vector<Ref<Label>> labels; // in the order of the arguments

    void objectiveInit(const PopupArguments& arguments) override;
    void choose(const std::string& answer);

    Value answer() const override { return answer_; }
    void setDefaultAnswerValue(Value answer) override { answer_ = answer.to<std::string>(); }
    static std::string answerOf(const Ref<Popup>& popup); // empty: it was closed without one

    static Action<Ref<Popup>> texts(std::vector<std::string> texts);

    static void describe(Describe<ChoicePopup>&);

private:
    std::string answer_;
};

}
