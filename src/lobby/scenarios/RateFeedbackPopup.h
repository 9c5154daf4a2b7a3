// The player says in words what could be better, and sends it as a mail.
#pragma once

#include "engine/ui/InputField.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class RateFeedbackPopup : public VexelUIPopup {
public:
    Ref<InputField> input;

    void onSendButtonClick();
    void onDeclineButton();

    static void describe(Describe<RateFeedbackPopup>&);
};

}
