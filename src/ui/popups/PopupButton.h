// Lets the button on its node open a popup.
#pragma once

#include "ui/popups/ButtonControl.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class PopupButton : public ButtonControl {
public:
    std::string popupResource;

    void click() override;
    // The button's popup, for other code that wants to know of it.
    void openPopupExternal(Action<Ref<Popup>> onPopupOpened, Action<Ref<Popup>> onPopupClosed);

    static void describe(Describe<PopupButton>&);

protected:
    virtual void openPopup(const std::string& popupResource, Action<Ref<Popup>> onOpen,
                           Action<Ref<Popup>> onClose);
};

}
