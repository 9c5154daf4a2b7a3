/*
 * Binds a product's fields to their JSON keys and finds the text for its discount.
 */
#include "shop/offers/OfferProduct.h"

#include "core/i18n/Localization.h"

namespace game {

DESCRIBE(OfferProduct) {
    d.base<IJsonParsable>().space("Sales").creates<IJsonParsable>();
    d.field("productName", &OfferProduct::productName).tag(modelField, "product");
    d.field("fullPriceProductName", &OfferProduct::fullPriceProductName).tag(modelField, "fullProduct");
    d.field("discountBlobText", &OfferProduct::discountBlobText).tag(modelField, "discountText");
    // The one key here that is tagged as optional.
    d.field("iconBlueprintName", &OfferProduct::iconBlueprintName)
        .tag(modelField, "iconName")
        .tag(optionalKey, "yes");
}

// An empty text and one that ends in % are shown as they stand. Anything else is looked up as a
// key.
std::string OfferProduct::localizedDiscountBlobText() const {
    return discountBlobText.empty() || discountBlobText.ends_with('%') ? discountBlobText
                                                                       : Localization::get(discountBlobText);
}

}
