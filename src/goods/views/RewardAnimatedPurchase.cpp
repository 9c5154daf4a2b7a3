/*
 * Pays for a product and then lets its pictures fly; completed runs at once if payment fails, and
 * otherwise is handed to the flight before it starts.
 */
#include "goods/views/RewardAnimatedPurchase.h"

namespace game {

bool RewardAnimatedPurchase::play(const ProductModel& product, FlyingRewardAnimation::Targets pictures,
                                  const Claim& claim, Action<> completed, FlightPath path) {
    if (!Claims::pay(product, claim)) {
        completed();
        return false;
    }
    auto flight = FlyingRewardAnimation::create(std::move(pictures));
    flight->animationCompleted.add(std::move(completed));
    flight->play(std::move(path));
    return true;
}

}
