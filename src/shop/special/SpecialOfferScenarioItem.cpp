/*
 * Looks the offer up by its name through the segment selector whenever the model is asked for.
 */
#include "shop/special/SpecialOfferScenarioItem.h"

#include "shop/special/SegmentSelector.h"

namespace game {

DESCRIBE(SpecialOfferScenarioItem) {
    d.base<GenericSpecialOfferScenarioItem>();
    d.field("specialOfferName", &SpecialOfferScenarioItem::specialOfferName);
}

BaseSpecialOfferItem::Offer SpecialOfferScenarioItem::offerModel() {
    return SegmentSelector::offerModel(specialOfferName);
}

}
