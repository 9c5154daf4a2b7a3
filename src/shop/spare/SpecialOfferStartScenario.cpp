/*
 * Asks SegmentSelector for the offer called specialOfferName, instead of searching the generic
 * offers as the base class does.
 */
#include "shop/spare/SpecialOfferStartScenario.h"

#include "shop/special/SegmentSelector.h"

namespace game {

DESCRIBE(SpecialOfferStartScenario) {
    d.base<GenericSpecialOfferStartScenario>();
    d.field("specialOfferName", &SpecialOfferStartScenario::specialOfferName);
}

BaseSpecialOfferItem::Offer SpecialOfferStartScenario::offerModel() {
    return SegmentSelector::offerModel(specialOfferName);
}

}
