/*
 * Shows the offer named by wantedOffer in SpecialOfferManager if it is available and for sale.
 * execute() relies on checkCondition() having found the manager.
 */
#include "outreach/links/OfferDeepLinkScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "shop/special/SpecialOfferManager.h"

namespace game {

DESCRIBE(OfferDeepLinkScenarioItem) { d.base<GenericSpecialOfferScenarioItem>(); }

bool OfferDeepLinkScenarioItem::checkCondition() {
    auto manager = D::i<SpecialOfferManager>();
    auto offer = manager ? manager->getSpecialOffer(manager->wantedOffer) : nullptr;
    return isAvailable(offer) && offer->isForSale();
}

void OfferDeepLinkScenarioItem::execute() {
    auto manager = D::i<SpecialOfferManager>();
    // The name is taken out before the window opens, so one request opens one window.
    show(manager->getSpecialOffer(std::exchange(manager->wantedOffer, "")),
         {this, [this] { finishExecute(); }});
}

}
