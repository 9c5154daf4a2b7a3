/*
 * Opens the configured popup on a click or on request from other code. Both ways pass through the
 * virtual openPopup(), so a subclass can change them together.
 */
#include "ui/popups/PopupButton.h"

#include "core/registry/ComponentProvider.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/ButtonClickSound.h"

namespace game {

DESCRIBE(PopupButton) {
    d.base<ButtonControl>();
    d.field("PopupResource", &PopupButton::popupResource).tag("names", "popups");
}

void PopupButton::click() {
    // The default sound plays only if the node has no ButtonClickSound of its own, which avoids
    // two sounds for one press.
    if (!node()->get<ButtonClickSound>()) AudioManager::instance()->soundController().play("ButtonClick");
    openPopup(popupResource, {}, {});
}

void PopupButton::openPopupExternal(Action<Ref<Popup>> onPopupOpened, Action<Ref<Popup>> onPopupClosed) {
    openPopup(popupResource, std::move(onPopupOpened), std::move(onPopupClosed));
}

void PopupButton::openPopup(const std::string& popupResource, Action<Ref<Popup>> onOpen,
                            Action<Ref<Popup>> onClose) {
    if (auto popups = D::i<IPopupManager>())
        popups->openPopup(popupResource, {.opened = std::move(onOpen), .closed = std::move(onClose)});
}

}
