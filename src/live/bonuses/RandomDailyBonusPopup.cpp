/*
 * Lets the player open one of several gift boxes, then reveals the others and pays the chosen one.
 * A tap on a view arrives in giftBoxClick(), which has the reward drawn and starts open();
 * claimClicked() pays and closes. The close button goes the same way without the buttons, by
 * takesItself_. chosen_ allows one choice, and isOpen_ allows one claim, after the boxes have been
 * opened.
 */
#include "live/bonuses/RandomDailyBonusPopup.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(RandomDailyBonusPopup) {
    using T = RandomDailyBonusPopup;
    d.base<BonusPopup>();
    d.field("textBefore", &T::textBefore);
    d.field("textAfter", &T::textAfter);
    d.field("btnTake", &T::btnTake);
    d.field("btnDouble", &T::btnDouble);
    d.field("dark", &T::dark);
    d.field("rewardViews", &T::rewardViews);
    d.field("delayForMainBox", &T::delayForMainBox);
    d.field("delayForRemainingBoxes", &T::delayForRemainingBoxes);
    d.field("backButtonDelayBeforeFly", &T::backButtonDelayBeforeFly);
    d.call("ClaimClicked", &T::claimClicked);
    d.call("DoubleRewardClicked", &T::doubleRewardClicked);
    d.call("DoubleReward", &T::doubleReward);
}

void RandomDailyBonusPopup::onCreate() {
    BonusPopup::onCreate();
    for (auto& view : rewardViews) view->onGiftBoxClick.add({this, &RandomDailyBonusPopup::giftBoxClick});
}

// A model of another type leaves model_ null; then taps do nothing and the close button just
// closes.
void RandomDailyBonusPopup::init(std::shared_ptr<BonusModel> model) {
    model_ = std::dynamic_pointer_cast<RandomDailyBonusModel>(model);
}

// The first tap chooses.
void RandomDailyBonusPopup::giftBoxClick(Ref<RandomDailyBonusRewardView> box) {
    if (chosen_ || !model_ || !model_->userData().isAvailable()) return;
    chosen_ = box;
    auto& reward = model_->userData().rollNewReward();
    canDouble_ = reward.canDouble;
    box->initRewardView(*reward.product);
    textBefore->setActive(false);
    dark->setActive(true);
    Tween::alpha(dark, 0.5f, 0.2).from(0).realTime();
    // The chosen box moves under the dark node, so that the shade covers the other boxes but not
    // this one.
    box->node()->setParent(dark);
    for (auto& view : rewardViews) {
        view->button->setEnabled(false);
        if (view != box) Tween::scale(view->node(), 0.8f, 0.2).ease(Ease::OutQuad).realTime();
    }
    keepBusy(open());
}

// Another one may have covered it while the boxes opened.
void RandomDailyBonusPopup::onPopupAppeared() {
    BonusPopup::onPopupAppeared();
    if (chosen_ && !btnTake->isActive()) keepBusy(open());
}

// May be started a second time by onPopupAppeared(), so boxes that are already open are passed
// over.
Steplet RandomDailyBonusPopup::open() {
    if (!chosen_->giftBox->isOpen()) {
        chosen_->giftBox->open(delayForMainBox);
        co_yield RealSeconds{double(delayForMainBox)};
    }
    // The goods that weren't drawn fill the other boxes in their order in the group. When there
    // are fewer goods than boxes, the rest stay closed.
    auto others = model_->userData().remainingRewards();
    for (auto& view : rewardViews) {
        if (view == chosen_ || view->giftBox->isOpen() || others.empty()) continue;
        view->giftBox->fill(others.front());
        view->giftBox->open(delayForRemainingBoxes);
        others.erase(others.begin());
    }
    // On the way back there are no buttons. With the default delays the claim comes 0.5 + 0.6 + 1
    // = 2.1 s after the box was chosen.
    if (takesItself_) co_yield RealSeconds{double(delayForRemainingBoxes)};
    isOpen_ = true;
    showAfter(!takesItself_);
    if (!takesItself_) co_return;
    co_yield RealSeconds{double(backButtonDelayBeforeFly)};
    claimClicked();
}

void RandomDailyBonusPopup::showAfter(bool hasButtons) {
    textAfter->setActive(true);
    btnTake->setActive(hasButtons);
    if (btnDouble) btnDouble->setActive(hasButtons && canDouble_);
}

// isOpen_ is cleared at once, so a second tap can't claim again. The saved draw is forgotten only
// when the reward was paid; otherwise the next draw on this device finds it again.
void RandomDailyBonusPopup::claimClicked() {
    if (!std::exchange(isOpen_, false)) return;
    if (chosen_->receiveReward(*model_)) RandomDailyBonusUserData::clearSavedReward();
    closePopup();
}

void RandomDailyBonusPopup::doubleRewardClicked() {
    if (btnDouble) btnDouble->setActive(false);
}

void RandomDailyBonusPopup::doubleReward() {
    if (chosen_ && canDouble_) chosen_->doubleReward();
}

// After a choice this is just a claim, which has no effect until the boxes are open.
void RandomDailyBonusPopup::onCloseButton() {
    if (chosen_) return claimClicked();
    if (!model_ || !model_->userData().isAvailable()) return closePopup();
    // Set before the click, since open() reads it to decide between buttons and claiming by
    // itself.
    takesItself_ = true;
    // The second box if there is one: three views give index 1, a single view gives index 0.
    giftBoxClick(rewardViews[std::min<size_t>(1, rewardViews.size() - 1)]);
}

}
