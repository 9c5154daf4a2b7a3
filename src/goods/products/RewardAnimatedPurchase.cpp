#include "goods/products/RewardAnimatedPurchase.h"

#include "core/registry/ComponentProvider.h"
#include "goods/products/ImmortalInAppProductController.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"

namespace game {

bool RewardAnimatedPurchase::play(const std::shared_ptr<ProductModel>& product,
                                  FlyingRewardAnimation::Targets pictures, const Claim& claim,
                                  Action<> completed, FlightPath path) {
    auto counters = std::make_shared<Lock>(
        FlyingRewardDestination::container()->freeze(product->applicableModifications()));
    auto cashier = D::i<ImmortalInAppProductController>();
    if (!cashier || !cashier->tryPurchaseProduct(product, claim)) {
        counters->release();
        completed();
        return false;
    }
    auto flight = FlyingRewardAnimation::create(std::move(pictures));
    flight->animationCompleted.add([counters, completed = std::move(completed)] {
        counters->release();
        completed();
    });
    flight->play(std::move(path));
    return true;
}

}
