// Says what goes with all data of the player, and deletes it.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class DeleteDataConfirmPopup : public VexelUIPopup {
public:
    static constexpr const char* settingsPopup = "SettingsPopup/settingsPopup";

    void noButtonClick();
    void yesButtonClick();

    static void describe(Describe<DeleteDataConfirmPopup>&);
};

}
