// The player types "delete" before the progress goes.
#pragma once

#include "engine/ui/InputField.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class DeleteProgressConfirmPopup : public VexelUIPopup {
public:
    Ref<SceneNode> btnDisabled, btnActivated; // two looks of the button
    Ref<InputField> input;

    void onInputValueChanged();
    void cancelButtonClick() { closePopup(); }
    void okButtonClick();

    void onCreate() override;
    static void describe(Describe<DeleteProgressConfirmPopup>&);

private:
    bool isTyped() const;
};

}
