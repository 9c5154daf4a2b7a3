/*
 * Lists the fields of the shop and advert events under the names they are described by. The
 * strings count, not the members: a member can be renamed alone, while a changed string changes
 * the described form. Events that add no fields, such as PurchaseTried, have no block here and
 * inherit describe from their base.
 */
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

DESCRIBE(StorePurchase) {
    d.field("realPriceValue", &StorePurchase::realPriceValue);
    d.field("realPriceCurrency", &StorePurchase::realPriceCurrency);
    d.field("transactionId", &StorePurchase::transactionId);
    d.field("reciept", &StorePurchase::reciept);
    d.field("originalPurchaseJson", &StorePurchase::originalPurchaseJson);
    d.field("productId", &StorePurchase::productId);
}
DESCRIBE(StorePurchaseSucceeded) {
    // The base adds the six shared fields, so just the product's name is left;
    // TestPurchaseSucceeded has only those six.
    d.base<StorePurchase>();
    d.field("productName", &StorePurchaseSucceeded::productName);
}
DESCRIBE(GoldShopNotOpened) { d.field("reason", &GoldShopNotOpened::reason); }

DESCRIBE(AdEvent) { d.field("location", &AdEvent::location); }
DESCRIBE(AdResultEvent) {
    d.base<AdEvent>();
    d.field("result", &AdResultEvent::result);
    d.field("code", &AdResultEvent::code);
    d.field("description", &AdResultEvent::description);
}
// Not an AdEvent, so it lists a location of its own. provider and currency start out filled and
// are there even if the sender sets neither.
DESCRIBE(AdImpression) {
    d.field("provider", &AdImpression::provider);
    d.field("network", &AdImpression::network);
    d.field("unit", &AdImpression::unit);
    d.field("location", &AdImpression::location);
    d.field("format", &AdImpression::format);
    d.field("currency", &AdImpression::currency);
    d.field("value", &AdImpression::value);
}

}
