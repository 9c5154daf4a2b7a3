/*
 * Draws the boost that a film brought as a product with one reward. The product is built on the
 * spot for the view.
 */
#include "outreach/adverts/AdvertisementStartLevelPopup.h"

#include "goods/claims/PlayerWallet.h"
#include "presentation/adverts/AdvertisementPreingameBoostController.h"

namespace game {

DESCRIBE(AdvertisementStartLevelPopup) {
    d.base<VexelUIPopup>();
    d.field("factoryMap", &AdvertisementStartLevelPopup::factoryMap);
}

void AdvertisementStartLevelPopup::objectiveInit(const PopupArguments& arguments) {
    using Boost = Ref<AdvertisementPreingameBoostController>;
    // Missing arguments, another type or an empty reference all end in null, and then no reward
    // view is built.
    auto boost = !arguments.empty() && arguments[0].is<Boost>() ? arguments[0].as<Boost>() : nullptr;
    if (!boost) return;
    auto product = std::make_shared<ProductModel>(-1, "preIngameAdvertisementProduct");
    product->setModifications(PlayerWallet::of(boost->resourceName())->createModificationByValue(1));
    factoryMap->buildProductRewardView(product);
}

}
