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
    optionalField(d, "context", &PopupOpened::context);
}
DESCRIBE(ShopPopupTried) { d.field("popupName", &ShopPopupTried::popupName); }
DESCRIBE(ShopPopupRefused) {
    d.base<ShopPopupTried>();
    d.field("reason", &ShopPopupRefused::reason);
}
DESCRIBE(ReportWritten) {
    d.field("Type", &ReportWritten::type);
    d.field("Category", &ReportWritten::category);
    d.field("SubCategory", &ReportWritten::subCategory);
    d.field("Result", &ReportWritten::result);
    d.field("Scene", &ReportWritten::scene);
}

}
