#include "live/bonuses/GiftRewardPopup.h"

#include "engine/motion/Tween.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(GiftRewardPopup) {
    d.base<VexelUIPopup>();
    d.field("gifts", &GiftRewardPopup::gifts);
    d.field("box", &GiftRewardPopup::box);
    d.field("lid", &GiftRewardPopup::lid);
    d.field("openButton", &GiftRewardPopup::openButton);
    d.field("delayBeforeOpenBox", &GiftRewardPopup::delayBeforeOpenBox);
    d.field("delayForOpenBox", &GiftRewardPopup::delayForOpenBox);
    d.call("ReceiveReward", &GiftRewardPopup::receiveReward);
}

void GiftRewardPopup::initProductModel(std::shared_ptr<ProductModel> product,
                                       std::function<UDModifications()> receipt) {
    if (receipt_) return; // asked for twice
    product_ = std::move(product);
    receipt_ = std::move(receipt);
    gifts->buildProductRewardView(product_);
    gifts->node()->setActive(false);
    openButton->setActive(false);
    startSteplet(open());
}

Steplet GiftRewardPopup::open() {
    Tween::scaleY(box, 0.85f, delayBeforeOpenBox / 2).ease(Ease::OutQuad).pingPong(1).realTime();
    co_yield RealSeconds{double(delayBeforeOpenBox)};
    double seconds = delayForOpenBox;
    Tween::moveLocal(lid, lid->localPosition() + Vec3(150, 120, 0), seconds).ease(Ease::OutQuad).realTime();
    Tween::rotateLocal(lid, {0, 0, -70}, seconds).realTime();
    Tween::alpha(lid, 0, seconds / 2).delay(seconds / 2).realTime();
    auto things = gifts->node();
    things->setActive(true);
    Vec3 place = things->localPosition();
    float size = things->localScale().x;
    Tween::moveLocal(things, place, seconds).from(place - Vec3(0, 100, 0)).ease(Ease::OutBack).realTime();
    Tween::scale(things, size, seconds).from(0.2f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("multicolorFullyCharged");
    co_yield RealSeconds{seconds};
    isDelayActive_ = false;
    openButton->setActive(true);
}

void GiftRewardPopup::grant(bool isSeen) {
    auto product = std::exchange(product_, {});
    if (!product) return;
    auto pictures =
        isSeen ? FlyingRewardAnimation::picturesIn(gifts->node()) : FlyingRewardAnimation::Targets();
    RewardAnimatedPurchase::play(product, pictures, {.together = receipt_()});
}

void GiftRewardPopup::receiveReward() {
    if (isDelayActive_) return;
    grant(true);
    closePopup();
}

void GiftRewardPopup::onCloseButton() { receiveReward(); }

void GiftRewardPopup::onHide(PopupState previous, bool isSilent) {
    grant(!isSilent);
    VexelUIPopup::onHide(previous, isSilent);
}

}
