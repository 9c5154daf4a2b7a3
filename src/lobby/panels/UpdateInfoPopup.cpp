/*
 * Shows a product as a gift and hands it over on closing. init() has to come first, since it sets
 * the gift and the claim that are used then.
 */
#include "lobby/panels/UpdateInfoPopup.h"

#include "engine/device/Device.h"
#include "goods/products/RewardAnimatedPurchase.h"

namespace game {

DESCRIBE(UpdateInfoPopup) {
    d.base<VexelUIPopup>();
    d.field("factory", &UpdateInfoPopup::factory);
}

void UpdateInfoPopup::init(const std::shared_ptr<ProductModel>& product, UDModifications together) {
    gift_ = product->asGift();
    claim_ = {.mark = "update." + Device::appVersion(), .together = std::move(together)};
    factory->buildProductRewardView(product);
}

void UpdateInfoPopup::onCloseButton() {
    // The exchange empties gift_ before anything plays, so a second call only closes.
    if (auto gift = std::exchange(gift_, nullptr))
        RewardAnimatedPurchase::play(gift, FlyingRewardAnimation::picturesIn(factory->node()), claim_);
    VexelUIPopup::onCloseButton();
}

}
