/*
 * Ties the events' fields to the texts they are known by. These texts are apart from the member
 * names, so renaming a member leaves them as they are.
 */
#include "ui/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(PopupEvent) {
    d.field("popupType", &PopupEvent::popupType);
    d.field("popupName", &PopupEvent::popupName);
}
DESCRIBE(PopupOpened) {
    d.base<PopupEvent>();
    d.field("openID", &PopupOpened::openId);
    // May hold no value, hence the separate helper.
    optionalField(d, "context", &PopupOpened::context);
}
DESCRIBE(ShopPopupTried) { d.field("popupName", &ShopPopupTried::popupName); }
DESCRIBE(ShopPopupRefused) {
    d.base<ShopPopupTried>();
    d.field("reason", &ShopPopupRefused::reason);
}
DESCRIBE(SettingsEvent) {
    // Capitalised here, unlike the members they stand for.
    d.field("Type", &SettingsEvent::type);
    d.field("Category", &SettingsEvent::category);
    d.field("SubCategory", &SettingsEvent::subCategory);
    d.field("Result", &SettingsEvent::result);
    d.field("Scene", &SettingsEvent::scene);
}

}
