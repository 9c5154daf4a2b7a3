/*
 * Starts a purchase at once through a product controller that is created at the first try for a
 * resource and reused afterwards.
 */
#include "presentation/spare/SimpleBoostShop.h"

namespace game {

DESCRIBE(SimpleBoostShop) { d.base<BoostShop>(); }

void SimpleBoostShop::tryPurchaseBoost(const Ref<Boost>& boost) {
    auto& controller = boostProductControllers_[boost->skillModelName];
    if (!controller) {
        controller = SceneNode::create("Product", node())->add<InAppCurrencyProductController>();
        controller->availableMultiplePurchase = controller->needsPrice = true;
        controller->updateProduct(boost->skillModelName);
        // Subscribed only on creation, so repeated tries don't report one purchase several times.
        controller->purchasingCompleted.add({this, [this, boost] { onSuccessBoostPurchasing(boost); }});
    }
    controller->tryPurchaseProduct();
}

}
