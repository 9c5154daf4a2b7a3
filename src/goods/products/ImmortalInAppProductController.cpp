/*
 * Runs purchases without a button through a pool of hidden controllers, one for each purchase
 * still in progress. tryPurchaseProduct takes an idle controller or adds one, loads it with claim
 * and product, and starts it. Each controller passes its completion and failure on to the shared
 * events.
 */
#include "goods/products/ImmortalInAppProductController.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ImmortalInAppProductController) {
    d.base<Scriptlet>().implements<IStartService>().creates<IStartService>();
}

class ImmortalInAppProductController::Controller : public InAppCurrencyProductController {
public:
    bool isPaid = false;
    bool lockUIDuringPurchase() const override {
        return false;
    } // what comes by itself doesn't stop the player

protected:
    void onPaid() override {
        // Noted before the wait for saving, so tryPurchaseProduct can return true while the
        // completion event is still to come.
        isPaid = true;
        InAppCurrencyProductController::onPaid();
    }
};

void ImmortalInAppProductController::make() {
    ComponentProvider::registerComponent<ImmortalInAppProductController>(this);
}

bool ImmortalInAppProductController::isPurchasing() const {
    return std::ranges::any_of(controllers_, [](auto& one) { return one->isPurchasing(); });
}

Ref<ImmortalInAppProductController::Controller> ImmortalInAppProductController::freeController() {
    // Three purchases whose goods aren't saved yet occupy three controllers; a fourth reuses
    // whichever is done first.
    auto free = std::ranges::find_if(controllers_, [](auto& one) { return !one->isPurchasing(); });
    if (free != controllers_.end()) return *free;
    auto controller = SceneNode::create("Purchase", node())->add<Controller>();
    // Without this a controller would refuse work after its first completed purchase and couldn't
    // be reused.
    controller->availableMultiplePurchase = true;
    using Sender = const Ref<BaseProductController>&;
    controller->purchasingCompleted.add({this, [this](Sender one) { onPurchasingCompleted.raise(one); }});
    controller->purchasingFailed.add({this, [this](Sender one) { onPurchasingFailed.raise(one); }});
    return controllers_.emplace_back(controller);
}

bool ImmortalInAppProductController::tryPurchaseProduct(const Product& product, const Claim& claim) {
    auto controller = freeController();
    // Clears the result of the previous purchase, since the controller may be a used one.
    controller->isPaid = false;
    controller->claim = claim;
    // Needs an idle controller: ProductController ignores a new product while one is being bought.
    controller->updateProduct(product);
    controller->tryPurchaseProduct();
    return controller->isPaid;
}

}
