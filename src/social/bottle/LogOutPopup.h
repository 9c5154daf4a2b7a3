// Asks before a log-out. Who has only ever had a secret word that Bottle Post made up chooses one here: without it there is no way
// back.
//
//   popups->openPopup("LoginPopup/logOut", {.closed = …isLeaving});
#pragma once

#include "engine/ui/InputField.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class LogOutPopup : public VexelUIPopup {
public:
    Ref<Label> message, refusalText;
    Ref<InputField> word;
    Ref<SceneNode> leave, notYet; // two looks of one button

    bool isLeaving() const { return isLeaving_; } // the player has said so, and can come back
    void onLeave();

    void onStart() override;
    static void describe(Describe<LogOutPopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !isBusy_; }

private:
    void setBusy(bool isBusy);
    void showWhetherFilled();
    void onWordChanged(const std::string& refusal);

    bool needsWord_ = false, isBusy_ = false, isLeaving_ = false;
};

}
