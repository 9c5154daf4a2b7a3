/*
 * Shows one unit of the boost named by the controller in the first popup argument, and on hiding
 * lets its pictures fly off.
 */
#include "telemetry/adverts/AdvertisementStartLevelPopup.h"

#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "presentation/adverts/AdvertisementPreingameBoostController.h"

namespace game {

DESCRIBE(AdvertisementStartLevelPopup) {
    d.base<VexelUIPopup>();
    d.field("factoryMap", &AdvertisementStartLevelPopup::factoryMap);
}

void AdvertisementStartLevelPopup::objectiveInit(const PopupArguments& arguments) {
    // With no arguments, or a first one of another type, the popup opens without a reward view.
    auto* part = arguments.empty() ? nullptr : arguments[0].peek<Ref<Scriptlet>>();
    auto boost = part ? part->as<AdvertisementPreingameBoostController>() : nullptr;
    if (!boost) return;
    auto product = std::make_shared<ProductModel>(-1, "preIngameAdvertisementProduct");
    product->setModifications(PlayerWallet::of(boost->resourceName())->createModificationByValue(1));
    factoryMap->buildProductRewardView(product);
}

void AdvertisementStartLevelPopup::onHide(PopupState previous, bool isSilent) {
    // The pictures are collected before the base class hides the popup; a silent hide starts no
    // flight.
    auto pictures = FlyingRewardAnimation::picturesIn(factoryMap->node());
    if (!isSilent && !pictures.empty()) FlyingRewardAnimation::create(pictures)->play();
    VexelUIPopup::onHide(previous, isSilent);
}

}
