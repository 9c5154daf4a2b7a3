#include "lobby/flow/panels/GiftFlight.h"

#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"

namespace game {

void GiftFlight::give(const UDModifications& changes, const Views& views) {
    give([&] { PlayerWallet::apply(changes); }, views);
}

void GiftFlight::give(const Action<>& apply, const Views& views) {
    FlyingRewardAnimation::Targets pictures;
    std::set<std::string> names;
    for (auto& view : views)
        for (auto& picture : FlyingRewardAnimation::picturesIn(view->node())) {
            pictures.push_back(picture);
            names.insert(picture->destinationName);
        }
    auto counters = std::make_shared<Lock>(FlyingRewardDestination::container()->freeze(names));
    apply();
    auto flight = FlyingRewardAnimation::create(std::move(pictures));
    flight->animationCompleted.add([counters] { counters->release(); });
    flight->play();
}

}
