// Asks the player to write to the makers of the game after a failure.
#pragma once

#include "engine/ui/Button.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class SendErrorReportPopup : public VexelUIPopup {
public:
    Ref<Button> sendButton;

    void onSendButton();
    static void describe(Describe<SendErrorReportPopup>&);
};

}
