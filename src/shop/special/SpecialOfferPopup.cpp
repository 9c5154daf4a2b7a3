/*
 * Fills the window of an offer with its timer, products and picture, and passes purchases on to
 * the offer's user data. setup() has to come first, as it stores the offer that the other handlers
 * use. The window closes when the timer runs out, and closing it starts the offer's time if that
 * hasn't begun.
 */
#include "shop/special/SpecialOfferPopup.h"

#include "core/steplets/StepletRunner.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(SpecialOfferPopup) {
    d.base<BaseNGUIPopup>().implements<ISpecialOfferPopup>();
    d.field("timerView", &SpecialOfferPopup::timerView);
    d.field("offerImage", &SpecialOfferPopup::offerImage);
    d.field("productViews", &SpecialOfferPopup::productViews);
}

void SpecialOfferPopup::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    auto& progress = *offerModel_->userData;
    // Nothing below is wired for an offer that isn't available. The closing waits a frame, so it
    // doesn't happen inside setup() itself.
    if (!progress.isAvailable())
        return StepletRunner::immortalInstance()->waitFewFramesAndDo({this, [this] { closePopup(); }}, 1);
    if (timerView) {
        timerView->node()->setActive(progress.isRunning());
        timerView->init(progress.timer());
    }
    // Independent of timerView, so a window without a visible timer closes in time as well.
    listen(progress.timer()->timeOutEvent(), {this, &SpecialOfferPopup::onTimeOut});
    for (auto& view : productViews) {
        view->init(offerModel_);
        view->productBought.add({this, &SpecialOfferPopup::onProductBought});
    }
    if (offerImage) offerImage->init();
}

void SpecialOfferPopup::onProductBought(Ref<SpecialOfferProductView> view) {
    offerModel_->userData->markProductAsBought(view->productIndex);
}

void SpecialOfferPopup::onHide(PopupState previous, bool isSilent) {
    // No timestamp means that the time hasn't started, so a later closing doesn't start it again.
    // The offer is null if setup() never ran.
    if (offerModel_ && !offerModel_->userData->timerStartedTimestamp())
        offerModel_->userData->markTimerAsStarted();
    BaseNGUIPopup::onHide(previous, isSilent);
}

}
