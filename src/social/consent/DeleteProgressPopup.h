// Says what goes and what stays when the player begins anew.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class DeleteProgressPopup : public VexelUIPopup {
public:
    static constexpr const char* deleteProgressConfirmPopup = "SettingsPopup/deleteProgressConfirm";

    void noButtonClick() { closePopup(); }
    void yesButtonClick();

    static void describe(Describe<DeleteProgressPopup>&);
};

}
