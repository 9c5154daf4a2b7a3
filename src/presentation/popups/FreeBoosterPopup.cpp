/*
 * Fills a gift box with an amount of one resource, shakes and opens it once the popup has
 * appeared, and pays as the popup hides. initPopup has to come first, since the payment uses the
 * resource, amount and mark that it stores. Closing early still pays, as the payment doesn't wait
 * for the animation.
 */
#include "presentation/popups/FreeBoosterPopup.h"

#include "core/eventbus/GameEvents.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "presentation/Events.h"

namespace game {

DESCRIBE(FreeBoosterPopup) {
    d.base<VexelUIPopup>();
    d.field("giftBox", &FreeBoosterPopup::giftBox);
    d.call("OnGetButtonClick", &FreeBoosterPopup::onCloseButton);
}

void FreeBoosterPopup::initPopup(const std::string& resource, int amount, const std::string& mark) {
    resource_ = resource;
    amount_ = amount;
    mark_ = mark;
    // This product only fills the box; the payment goes by resource_ and amount_.
    auto gift = std::make_shared<ProductModel>(-1, resource);
    gift->setModifications({UDModification::createUDModification<ResourceModel>(
        resource, ResourceUserData::valueFieldName, {.delta = amount})});
    giftBox->fill(gift);
}

void FreeBoosterPopup::onPopupAppeared() {
    VexelUIPopup::onPopupAppeared();
    startSteplet(open());
}

// Something wants to get out; then the lid flies off.
Steplet FreeBoosterPopup::open() {
    for (double side : {1, -1}) {
        Tween::rotateLocal(giftBox->box, {0, 0, float(7 * side)}, 0.07)
            .ease(Ease::OutQuad)
            .pingPong(1)
            .realTime();
        // Longer than the swing of 0.07 s there and 0.07 s back, so that one tilt ends before the
        // next begins.
        co_yield RealSeconds{0.16};
    }
    Tween::scaleY(giftBox->box, 0.82f, 0.1).ease(Ease::OutQuad).pingPong(1).realTime();
    co_yield RealSeconds{0.12};
    giftBox->open(0.45);
}

void FreeBoosterPopup::onHide(PopupState previous, bool isSilent) {
    // The notice and the flying pictures depend on the answer of giveOnce, so a gift that wasn't
    // paid isn't celebrated.
    if (PlayerWallet::giveOnce(resource_, amount_, mark_)) {
        notify(FreeBoosterTaken(resource_, amount_));
        FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(giftBox->gifts->node()))->play();
    }
    VexelUIPopup::onHide(previous, isSilent);
}

}
