/*
 * Opens a message popup when a purchase fails, with one text for an aborted purchase and another
 * for all other failures.
 */
#include "goods/products/PopupOnFailProductControllerComponent.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupOnFailProductControllerComponent) { d.base<ProductControllerComponent>(); }

void PopupOnFailProductControllerComponent::purchasingFailed(Sender sender) {
    // abortPurchase sets its flag before it reports the failure, so the answer is already right
    // here.
    std::string message = Localization::get(sender->isAborted() ? "billing_silent" : "billing_error");
    if (auto popups = D::i<IPopupManager>())
        popups->openPopup("MessagePopup/MessagePopup", {.opened = [message](const Ref<Popup>& popup) {
                              popup->objectiveInit({message});
                          }});
}

}
