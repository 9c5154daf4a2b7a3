/*
 * Has the reward paid by the immortal controller and only then creates the flight, so the payment
 * doesn't depend on the animation running to its end.
 */
#include "goods/products/RewardAnimatedPurchase.h"

#include "core/registry/ComponentProvider.h"
#include "goods/products/ImmortalInAppProductController.h"

namespace game {

bool RewardAnimatedPurchase::play(const std::shared_ptr<ProductModel>& product,
                                  FlyingRewardAnimation::Targets pictures, const Claim& claim,
                                  Action<> completed, FlightPath path) {
    auto cashier = D::i<ImmortalInAppProductController>();
    // A missing controller counts as a refusal; `completed` then runs before play() returns.
    if (!cashier || !cashier->tryPurchaseProduct(product, claim)) {
        completed();
        return false;
    }
    auto flight = FlyingRewardAnimation::create(std::move(pictures));
    // Added before the start, so that even a flight ending within play() would be reported.
    flight->animationCompleted.add(std::move(completed));
    flight->play(std::move(path));
    return true;
}

}
