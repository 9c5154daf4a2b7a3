/*
 * Shows a product and gives it, with whatever comes along, when the popup is closed.
 */
#include "lobby/flow/panels/UpdateInfoPopup.h"

#include "lobby/flow/panels/GiftFlight.h"

namespace game {

DESCRIBE(UpdateInfoPopup) {
    d.base<VexelUIPopup>();
    d.field("factory", &UpdateInfoPopup::factory);
}

void UpdateInfoPopup::init(const std::shared_ptr<ProductModel>& product, UDModifications together) {
    gift_ = std::move(together);
    // Added to the extras, which get no views of their own.
    std::ranges::copy(product->applicableModifications(), std::back_inserter(gift_));
    views_ = factory->buildProductRewardView(product);
}

void UpdateInfoPopup::onCloseButton() {
    // The gift is emptied as it is given, so closing twice gives it once.
    if (!gift_.empty()) GiftFlight::give(std::exchange(gift_, {}), views_);
    VexelUIPopup::onCloseButton();
}

}
