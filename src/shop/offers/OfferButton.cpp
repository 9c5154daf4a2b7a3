/*
 * Shows one offer on a lobby button. setup() takes over the offer, its timer, the icon of its
 * first product and its name; onFrame() then rewrites the time, and a click is reported before the
 * base class handles it.
 */
#include "shop/offers/OfferButton.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "shop/Events.h"
#include "shop/offers/ProductIconFactory.h"

namespace game {

DESCRIBE(OfferButton) {
    d.base<BaseLobbyIcon>();
    d.field("picture", &OfferButton::picture);
}
DESCRIBE(VexelUIOfferButton) {
    d.base<OfferButton>();
    d.field("offerNameLabel", &VexelUIOfferButton::offerNameLabel);
    d.field("timerLabel", &VexelUIOfferButton::timerLabel);
}

void OfferButton::setup(const std::shared_ptr<OfferModel>& offer) {
    offer_ = offer;
    // Null if the manager has no timer for the offer; onFrame() then leaves the label as it is.
    offerTimer_ = D::i<OfferManager>()->getOfferTimer(offer);
    auto products = offer->currentOfferProducts();
    if (picture && !products.empty())
        picture->sprite = ProductIconFactory::loadIcon("buttons/" + products[0]->iconBlueprintName);
    setOfferNameLabelText(offer->localizedName());
}

void OfferButton::onFrame() {
    if (offerTimer_) setTimerLabelText(offerTimer_->getDefaultFormattedString());
}

void OfferButton::onButtonClick() {
    // Needs setup() first, since the event is filled from the offer.
    auto data = offer_->offerUserData();
    notify(OfferButtonClicked{{offer_->name(), data->startTime(), data->expirationTime()}, node()->name});
    BaseLobbyIcon::onButtonClick();
}

void VexelUIOfferButton::setTimerLabelText(const std::string& text) {
    if (timerLabel) timerLabel->text = text;
}
void VexelUIOfferButton::setOfferNameLabelText(const std::string& text) {
    if (offerNameLabel) offerNameLabel->text = text;
}

}
