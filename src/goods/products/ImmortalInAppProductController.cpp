#include "goods/products/ImmortalInAppProductController.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ImmortalInAppProductController) {
    d.base<Scriptlet>().implements<IStartService>().creates<IStartService>();
}

namespace {

// What comes by itself doesn't stop the player.
struct QuietController : InAppCurrencyProductController {
    bool lockUIDuringPurchase() const override { return false; }
};

}

void ImmortalInAppProductController::make() {
    ComponentProvider::registerComponent<ImmortalInAppProductController>(this);
}

bool ImmortalInAppProductController::isPurchasing() const {
    return std::ranges::any_of(controllers_, [](auto& one) { return one->isPurchasing(); });
}

Ref<InAppCurrencyProductController> ImmortalInAppProductController::freeController() {
    auto free = std::ranges::find_if(controllers_, [](auto& one) { return !one->isPurchasing(); });
    if (free != controllers_.end()) return *free;
    auto controller = SceneNode::create("Purchase", node())->add<QuietController>();
    controller->availableMultiplePurchase = true;
    controller->purchasingCompleted.add(
        {this, [this](const Ref<BaseProductController>& one) { onPurchasingCompleted.raise(one); }});
    controller->purchasingFailed.add(
        {this, [this](const Ref<BaseProductController>& one) { onPurchasingFailed.raise(one); }});
    return controllers_.emplace_back(controller);
}

void ImmortalInAppProductController::tryPurchaseProduct(const Product& product, const Claim& claim) {
    auto controller = freeController();
    controller->claim = claim;
    controller->updateProduct(product);
    controller->tryPurchaseProduct();
}

}
