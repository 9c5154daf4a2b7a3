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

}
