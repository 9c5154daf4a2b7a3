/*
 * Adds the icon of an available offer that isn't OneShot, and finishes at once in either case.
 */
#include "shop/spare/GenericSpecialOfferStartScenario.h"

#include "core/registry/ComponentProvider.h"
#include "shop/offers/OfferPace.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(GenericSpecialOfferStartScenario) {
    d.base<BaseSpecialOfferItem>();
    d.field("activateByIcon", &GenericSpecialOfferStartScenario::activateByIcon);
}

void GenericSpecialOfferStartScenario::execute() {
    auto offer = offerModel();
    auto pace = D::i<OfferPace>();
    if (isAvailable(offer) && offer->type != SpecialOfferModel::OfferType::OneShot && hasIcon()) {
        // Only an offer that isn't active gets its timer started, and this happens before addIcon,
        // so the icon is made for an offer whose time is already marked.
        if (activateByIcon && !offer->isActive() && pace && pace->mayHaveButton(offer->name) &&
            offer->isForSale())
            offer->userData->markTimerAsStarted();
        addIcon(offer);
    }
    finishExecute();
}

}
