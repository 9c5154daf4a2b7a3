/*
 * Sells one product against the clock. setup starts the timer and connects the purchase; the
 * time-out, a completed purchase and the close button all end in onCloseButton, which uses up the
 * offer and closes the popup. While a payment is running, none of them closes it.
 */
#include "shop/spare/OneShotSpecialOfferPopup.h"

#include "shop/special/SpecialOfferSale.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(OneShotSpecialOfferPopup) {
    using P = OneShotSpecialOfferPopup;
    d.base<VexelUIPopup>().implements<ISpecialOfferPopup>();
    d.field("productController", &P::productController);
    d.field("fullPriceProductController", &P::fullPriceProductController);
    d.field("timeout", &P::timeout);
    d.field("timerView", &P::timerView);
    d.field("saleLabel", &P::saleLabel);
}

void OneShotSpecialOfferPopup::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    timer_ = NotScriptletTimer::create();
    timer_->timeOutEvent().add({this, &OneShotSpecialOfferPopup::onTimeOut});
    timer_->beginCount(timeout);
    if (timerView) timerView->init(timer_);
    // The offer must name at least one product, as at(0) throws on an empty list.
    if (SpecialOfferSale::setup(productController, offerModel_, offerModel_->productNames().at(0).left, 0))
        listen(productController->purchasingCompleted, {this, &OneShotSpecialOfferPopup::onCloseButton});
    if (fullPriceProductController && saleLabel && offerModel_->discount > 0)
        saleLabel->text = Text::toText(offerModel_->discount) + "%";
}

// The store's answer comes first.
void OneShotSpecialOfferPopup::onTimeOut() {
    // A payment in progress gets one more second, again and again, until it is over.
    if (productController->isPurchasing())
        timer_->beginCount(1);
    else
        onCloseButton();
}

void OneShotSpecialOfferPopup::onCloseButton() {
    if (productController->isPurchasing()) return;
    // Index 0 is the one that setup sells. It is marked even if nothing was bought.
    if (offerModel_) offerModel_->userData->markProductAsBought(0);
    VexelUIPopup::onCloseButton();
}

void OneShotSpecialOfferPopup::onDestroy() {
    // Ends the count, so that no time-out arrives for a popup that is gone.
    if (timer_) timer_->endCount();
    VexelUIPopup::onDestroy();
}

}
