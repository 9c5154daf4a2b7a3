// Asks the player and waits for the answer. Questions come one after another.
//
//   StepletWithData question = asker->localizedAsk({"LeaveLevel", "Stay", "Leave"});
//   co_yield question.steplet();
//   if (question.result().to<int>() == 1) leave();
//
// The answer is the number of the button; what the popup had for an answer when it is closed without one; nothing
// when it could not open.
#pragma once

#include "core/steplets/StepletWithData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class QuestionPopupInvoker : public Scriptlet {
public:
    std::string popupName = "QuestionPopup";

    StepletWithData localizedAsk(const std::vector<std::string>& popupParameters);
    StepletWithData customPopupAsk(const std::string& popupName, PopupArguments popupParameters);
    StepletWithData ask(const std::string& popupName, Value defaultValue);

    void onCreate() override;
    static void describe(Describe<QuestionPopupInvoker>&);

private:
    Steplet askPopup(std::string name, Action<Ref<Popup>> opened);

    bool isAsking_ = false;
};

}
