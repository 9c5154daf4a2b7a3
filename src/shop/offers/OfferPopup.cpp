/*
 * Takes down the component that setup() filled whenever the window hides, before the base does its
 * part.
 */
#include "shop/offers/OfferPopup.h"

namespace game {

DESCRIBE(OfferPopup) {
    d.base<VexelUIPopup>().implements<IOfferPopup>();
    d.field("offerPopupComponent", &OfferPopup::offerPopupComponent);
}

void OfferPopup::onHide(PopupState previous, bool isSilent) {
    offerPopupComponent->deinit();
    VexelUIPopup::onHide(previous, isSilent);
}

}
