/*
 * Shows one product in a box and pays it once. initProductModel() stores the goods and starts
 * open(), which brings the buttons when the box is open. A tap, the close button and hiding all
 * lead to grant(), where isGranted_ lets only the first of them pay. isDoubled_ guards the
 * doubling in the same way.
 */
#include "live/bonuses/GiftRewardPopup.h"

#include "engine/motion/Tween.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "live/bonuses/DoubledProduct.h"

namespace game {

DESCRIBE(GiftRewardPopup) {
    d.base<BusyPopup>();
    d.field("giftBox", &GiftRewardPopup::giftBox);
    d.field("openButton", &GiftRewardPopup::openButton);
    d.field("doubleRewardButton", &GiftRewardPopup::doubleRewardButton);
    d.field("delayBeforeOpenBox", &GiftRewardPopup::delayBeforeOpenBox);
    d.field("delayForOpenBox", &GiftRewardPopup::delayForOpenBox);
    d.call("ReceiveReward", &GiftRewardPopup::receiveReward);
    d.call("OnDoubleRewardClick", &GiftRewardPopup::onDoubleRewardClick);
    d.call("DoubleReward", &GiftRewardPopup::doubleReward);
}

void GiftRewardPopup::initProductModel(std::shared_ptr<ProductModel> product,
                                       std::function<UDModifications()> receipt, std::string mark) {
    // A set receipt_ marks the popup as filled, so a second call changes neither the goods nor the
    // mark.
    if (receipt_) return; // asked for twice
    product_ = std::move(product);
    receipt_ = std::move(receipt);
    mark_ = std::move(mark);
    giftBox->fill(product_);
    showButtons(false);
    keepBusy(open());
}

// Another one may have covered it while it opened.
void GiftRewardPopup::onPopupAppeared() {
    BusyPopup::onPopupAppeared();
    if (product_ && !openButton->isActive()) keepBusy(open());
}

// Can be started again: a box that is already open skips both waits and only gets its buttons.
// With the default delays the squeeze takes 0.15 s each way, then the box has 0.6 s to open.
Steplet GiftRewardPopup::open() {
    if (!giftBox->isOpen()) {
        Tween::scaleY(giftBox->box, 0.85f, delayBeforeOpenBox / 2).ease(Ease::OutQuad).pingPong(1).realTime();
        co_yield RealSeconds{double(delayBeforeOpenBox)};
        giftBox->open(delayForOpenBox);
        co_yield RealSeconds{double(delayForOpenBox)};
    }
    showButtons(true);
}

void GiftRewardPopup::showButtons(bool areSeen) {
    openButton->setActive(areSeen);
    if (doubleRewardButton) doubleRewardButton->setActive(areSeen);
}

void GiftRewardPopup::onDoubleRewardClick() {
    if (doubleRewardButton) doubleRewardButton->setActive(false);
}

static std::shared_ptr<ProductModel> twice(const ProductModel& product) {
    return doubledProduct(product, "ad_fake_DoubleGiftHour");
}

// Replaces product_ itself, so grant() later pays the doubled goods: a delta of 30 is paid as 60.
void GiftRewardPopup::doubleReward() {
    if (!product_ || std::exchange(isDoubled_, true)) return;
    product_ = twice(*product_);
    giftBox->fill(product_);
}

// Changes only the picture. product_ stays single, because the second share is paid by the caller
// and grant() still pays the first.
void GiftRewardPopup::showTwice() {
    if (product_) giftBox->fill(twice(*product_));
}

void GiftRewardPopup::grant(bool isSeen) {
    if (!product_ || std::exchange(isGranted_, true)) return;
    auto pictures =
        isSeen ? FlyingRewardAnimation::picturesIn(giftBox->gifts->node()) : FlyingRewardAnimation::Targets();
    RewardAnimatedPurchase::play(product_, pictures, {.mark = mark_, .together = receipt_()});
}

// Does nothing while the popup is busy. The grant comes before closing; when onHide() then asks
// for it again, isGranted_ turns it away.
void GiftRewardPopup::receiveReward() {
    if (isBusy()) return;
    grant(true);
    closePopup();
}

void GiftRewardPopup::onCloseButton() { receiveReward(); }

// Catches every way of hiding that hasn't paid yet. A silent hide pays too, but without flying
// pictures.
void GiftRewardPopup::onHide(PopupState previous, bool isSilent) {
    grant(!isSilent);
    BusyPopup::onHide(previous, isSilent);
}

}
