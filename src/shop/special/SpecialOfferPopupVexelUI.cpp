#include "shop/special/SpecialOfferPopupVexelUI.h"

#include "app/login/OperationAllowanceContainer.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"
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
    d.field("title", &P::title);
    d.field("description", &P::description);
}

void SpecialOfferPopupVexelUI::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    auto& progress = *offerModel_->userData;
    if (!progress.isAvailable())
        return StepletRunner::immortalInstance()->waitFewFramesAndDo({this, [this] { closePopup(); }}, 1);
    if (auto allowance = D::i<OperationAllowanceContainer>()) sync_ = allowance->holdServerSync();
    if (offerModel_->offerPeriodicType == SpecialOfferModel::OfferPeriodicType::Once)
        progress.markTimerAsStarted();
    if (title) title->text = Localization::get(offerModel_->title);
    if (description) description->text = Localization::get(offerModel_->description);
    showTime(progress.isRunning());
    if (timerView) timerView->init(progress.timer());
    progress.timer()->timeOutEvent().add({this, &SpecialOfferPopupVexelUI::onTimeOut});
    for (auto& view : productViews) {
        view->init(offerModel_);
        view->productBought.add({this, &SpecialOfferPopupVexelUI::onProductBought});
    }
    if (offerImage) offerImage->init();
}

void SpecialOfferPopupVexelUI::showTime(bool isShown) const {
    for (auto& part : timerViewParts) part->setActive(isShown);
}

bool SpecialOfferPopupVexelUI::isEverythingBought() const {
    return std::ranges::all_of(productViews, [](auto& view) { return view->isProductBought(); });
}

void SpecialOfferPopupVexelUI::onProductBought(Ref<SpecialOfferProductView> view) {
    view->showBoughtObject(true);
    screen_ = D::i<IUILocker>()->lockGui();
    offerModel_->userData->markProductAsBought(view->productIndex);
    startSteplet(showPurchase(view));
}

Steplet SpecialOfferPopupVexelUI::showPurchase(Ref<SpecialOfferProductView> view) {
    if (animator && animator->has(animatorEventState)) {
        constexpr double longestClip = 3;
        double until = Time::real() + longestClip;
        startAnimation();
        animator->setInt(animatorEventState, view->productIndex);
        while (isAnimationRunned_ && Time::real() < until) co_yield nullptr;
        animator->setInt(animatorEventState, -1);
    }
    view->showProductViewObjects(false);
    screen_.release();
    if (!isEverythingBought()) co_return;
    if (closePopupIfEverythingBought) {
        closePopup();
        co_return;
    }
    if (animator) animator->setTrigger(mergeTrigger);
    showTime(false);
}

void SpecialOfferPopupVexelUI::startAnimation(const std::string&) { isAnimationRunned_ = true; }
void SpecialOfferPopupVexelUI::stopAnimation(const std::string&) { isAnimationRunned_ = false; }
void SpecialOfferPopupVexelUI::addAnimationCallback(Action<>, const std::string&) {
    throw Error("nobody can wait for the animations of a special offer");
}

void SpecialOfferPopupVexelUI::onTimeOut() {
    forgetTimer();
    if (!isEverythingBought()) closePopup();
}

void SpecialOfferPopupVexelUI::forgetTimer() {
    if (offerModel_)
        offerModel_->userData->timer()->timeOutEvent().remove({this, &SpecialOfferPopupVexelUI::onTimeOut});
}

void SpecialOfferPopupVexelUI::onCloseButton() {
    forgetTimer();
    VexelUIPopup::onCloseButton();
}

bool SpecialOfferPopupVexelUI::isReadyToClose(bool, bool) {
    return std::ranges::none_of(productViews, [](auto& view) { return view->isPurchasing(); });
}

void SpecialOfferPopupVexelUI::onHide(PopupState previous, bool isSilent) {
    sync_.release();
    if (offerModel_ && !offerModel_->userData->timerStartedTimestamp())
        offerModel_->userData->markTimerAsStarted();
    VexelUIPopup::onHide(previous, isSilent);
}

void SpecialOfferPopupVexelUI::onDestroy() {
    sync_.release();
    screen_.release();
    forgetTimer();
    VexelUIPopup::onDestroy();
}

}
