/*
 * Applies a gift and starts the flight of its pictures.
 */
#include "lobby/flow/panels/GiftFlight.h"

#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"

namespace game {

void GiftFlight::give(const UDModifications& changes, const Views& views) {
    // The capture by reference holds, as the other give calls it before returning.
    give([&] { PlayerWallet::apply(changes); }, views);
}

void GiftFlight::give(const Action<>& apply, const Views& views) {
    FlyingRewardAnimation::Targets pictures;
    for (auto& view : views)
        std::ranges::copy(FlyingRewardAnimation::picturesIn(view->node()), std::back_inserter(pictures));
    // The pictures are gathered before the gift is applied, and fly after it.
    apply();
    FlyingRewardAnimation::create(std::move(pictures))->play();
}

}
