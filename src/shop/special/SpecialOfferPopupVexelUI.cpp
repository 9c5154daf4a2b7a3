/*
 * Runs the window of a special offer from its opening to the last purchase. setup() stores the
 * offer, wires the product views and starts the watch over the remaining time. A purchase goes
 * from its view to onProductBought(), which records it and starts showPurchase() for the
 * animation. When that finds everything bought, it closes the window or turns to the finished
 * picture.
 */
#include "shop/special/SpecialOfferPopupVexelUI.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"
#include "shop/offers/OfferWindow.h"
#include "shop/special/SpecialOfferUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SpecialOfferPopupVexelUI) {
    using P = SpecialOfferPopupVexelUI;
    d.base<VexelUIPopup>().implements<ISpecialOfferPopup>().implements<IAnimatableBehaviour>();
    d.field("timerView", &P::timerView);
    d.field("timerViewParts", &P::timerViewParts);
    d.field("offerImage", &P::offerImage);
    d.field("productViews", &P::productViews);
    d.field("animator", &P::animator);
    d.field("closePopupIfEverythingBought", &P::closePopupIfEverythingBought);
    d.field("mergeTrigger", &P::mergeTrigger);
    d.field("everythingBought", &P::everythingBought);
    d.field("title", &P::title);
    d.field("description", &P::description);
}

void SpecialOfferPopupVexelUI::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    auto& progress = *offerModel_->userData;
    if (!progress.isAvailable())
        return StepletRunner::immortalInstance()->waitFewFramesAndDo({this, [this] { closePopup(); }}, 1);
    // An offer that opens once starts its time now, before isRunning() is asked below, so that the
    // timer parts can show at once. The other kinds wait for onHide().
    if (offerModel_->offerPeriodicType == SpecialOfferModel::OfferPeriodicType::Once)
        progress.markTimerAsStarted();
    if (title) title->text = Localization::get(offerModel_->title);
    if (description) description->text = Localization::get(offerModel_->description);
    showTime(progress.isRunning());
    if (timerView) timerView->init(progress.timer());
    for (auto& view : productViews) {
        view->init(offerModel_);
        view->productBought.add({this, &SpecialOfferPopupVexelUI::onProductBought});
    }
    if (offerImage) offerImage->init();
    // Once everything is bought the condition holds whatever the time, so a finished picture may
    // stay. Until then it fails as soon as the remaining time is down to 0.
    OfferWindow::watch(this,
                       [this] { return isEverythingBought() || offerModel_->userData->remainingTime() > 0; });
}

void SpecialOfferPopupVexelUI::showTime(bool isShown) const {
    for (auto& part : timerViewParts) part->setActive(isShown);
}

bool SpecialOfferPopupVexelUI::isEverythingBought() const {
    return std::ranges::all_of(productViews, [](auto& view) { return view->isProductBought(); });
}

// What comes late may find this window below another one.
void SpecialOfferPopupVexelUI::onProductBought(Ref<SpecialOfferProductView> view) {
    view->showBoughtObject(true);
    // Recorded before the animation starts, so the purchase doesn't depend on the steplet reaching
    // its end.
    offerModel_->userData->markProductAsBought(view->productIndex);
    StepletRunner::instance()->startSteplet(showPurchase(view), LifeRef<Object>(this));
}

// Holds the lock of the screen while the animation plays, then hides what was for sale and looks
// whether anything is left to buy. Without an animator, or without its parameter, it goes on at
// once.
Steplet SpecialOfferPopupVexelUI::showPurchase(Ref<SpecialOfferProductView> view) {
    Lock screen = D::i<IUILocker>()->lockGui();
    if (animator && animator->has(animatorEventState)) {
        constexpr double longestClip = 3;
        // The limit is for an animation that never calls stopAnimation(): begun at 10.0 seconds,
        // the wait ends at 13.0 at the latest.
        double until = Time::real() + longestClip;
        // The flag is raised before the animator gets the product's place; the other way round, an
        // end reported at once would be overwritten.
        startAnimation();
        animator->setInt(animatorEventState, view->productIndex);
        while (isAnimationRunned_ && Time::real() < until) co_yield nullptr;
        animator->setInt(animatorEventState, -1);
    }
    view->showProductViewObjects(false);
    // Released by hand, because the window may stay open from here and has to take clicks again.
    screen.release();
    // The view marks itself as bought before it raises productBought, so the purchase shown here
    // is already counted.
    if (!isEverythingBought()) co_return;
    if (closePopupIfEverythingBought) {
        closePopup();
        co_return;
    }
    if (animator) animator->setTrigger(mergeTrigger);
    showTime(false);
    everythingBought.on();
}

void SpecialOfferPopupVexelUI::startAnimation(const std::string&) { isAnimationRunned_ = true; }
void SpecialOfferPopupVexelUI::stopAnimation(const std::string&) { isAnimationRunned_ = false; }
void SpecialOfferPopupVexelUI::addAnimationCallback(Action<>, const std::string&) {
    throw Error("nobody can wait for the animations of a special offer");
}

bool SpecialOfferPopupVexelUI::isReadyToClose(bool, bool) {
    // A purchase under way keeps the window open whatever the two arguments say, so its outcome
    // still finds the view.
    return std::ranges::none_of(productViews, [](auto& view) { return view->isPurchasing(); });
}

void SpecialOfferPopupVexelUI::onHide(PopupState previous, bool isSilent) {
    if (offerModel_ && !offerModel_->userData->timerStartedTimestamp())
        offerModel_->userData->markTimerAsStarted();
    VexelUIPopup::onHide(previous, isSilent);
}

}
