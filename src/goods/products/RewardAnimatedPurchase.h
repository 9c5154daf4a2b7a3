// Gives the player a reward whose pictures are on the screen: it is paid at once, then they fly to where it is counted.
//
//   auto product = Products::named("tour_1_low")->asGift();
//   RewardAnimatedPurchase::play(product, FlyingRewardAnimation::picturesIn(gifts->node()), {.id = "tournament.14.place"});
#pragma once

#include "goods/claims/Claims.h"
#include "goods/views/FlyingRewardAnimation.h"

namespace game {

class RewardAnimatedPurchase {
public:
    // False: it couldn't be paid, or was before; nothing flies. `completed` follows the last landing, and a refusal, too.
    static bool play(const std::shared_ptr<ProductModel>& product, FlyingRewardAnimation::Targets pictures,
                     const Claim& claim, Action<> completed = {}, FlightPath path = {});
};

}
