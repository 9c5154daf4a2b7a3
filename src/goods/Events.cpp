#include "goods/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(ProductEvent) {
    d.field("productName", &ProductEvent::productName);
    optionalField(d, "modifications", &ProductEvent::modifications);
    d.field("popupOpenID", &ProductEvent::popupOpenID);
    optionalField(d, "price", &ProductEvent::price);
    optionalField(d, "currency", &ProductEvent::currency);
    optionalField(d, "priceString", &ProductEvent::priceString);
    optionalField(d, "isRealCurency", &ProductEvent::isRealCurency);
    optionalField(d, "trackPriceLess", &ProductEvent::trackPriceLess);
}

}
