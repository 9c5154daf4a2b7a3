/*
 * Switches the listed buttons off or on whenever a popup is opening, set or closed. Without a
 * popup manager at the start it never subscribes, and the buttons stay as they are.
 */
#include "presentation/spare/WinPopupButtonLocker.h"

#include "core/registry/ComponentProvider.h"
#include "presentation/popups/WinPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(WinPopupButtonLocker) {
    d.base<Scriptlet>();
    d.field("buttons", &WinPopupButtonLocker::buttons);
}

void WinPopupButtonLocker::onStart() {
    auto popups = D::i<IPopupManager>();
    if (!popups) return;
    Action<Ref<Popup>> changed{this, [this](const Ref<Popup>&) { follow(); }};
    popups->openingPopup.add(changed);
    popups->setPopupEventHandler.add(changed);
    popups->popupClosed.add(changed);
}

void WinPopupButtonLocker::follow() const {
    // With no active popup, or one of another type, the buttons are usable again.
    bool isWon = bool(D::i<IPopupManager>()->activePopup().as<WinPopup>());
    for (auto& button : buttons)
        if (button) button->interactable = !isWon;
}

}
