/*
 * Puts the picture of the offer's first product on its icon; an offer without products leaves the
 * picture as it was.
 */
#include "shop/special/SpecialOfferIcon.h"

#include "shop/offers/ProductIconFactory.h"

namespace game {

DESCRIBE(SpecialOfferIcon) {
    d.base<BaseLobbyIcon>();
    d.field("picture", &SpecialOfferIcon::picture);
}

void SpecialOfferIcon::setup(const SpecialOfferModel& offer) {
    if (!offer.productNames().empty())
        picture->sprite = ProductIconFactory::loadIcon("buttons/" + offer.productNames()[0].left);
}

}
