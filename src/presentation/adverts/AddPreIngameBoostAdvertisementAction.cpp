#include "presentation/adverts/AddPreIngameBoostAdvertisementAction.h"

#include "goods/adverts/RewardedAdButton.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(AddPreIngameBoostAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("basePreingameBoostController",
            &AddPreIngameBoostAdvertisementAction::basePreingameBoostController);
    d.field("shelf", &AddPreIngameBoostAdvertisementAction::shelf);
}

Action<> AddPreIngameBoostAdvertisementAction::payment() {
    std::string boost = basePreingameBoostController->resourceName();
    node()->get<RewardedAdButton>()->reward = PlayerWallet::of(boost)->createModificationByValue(1);
    return [boost] { PlayerWallet::add(boost, 1); };
}

void AddPreIngameBoostAdvertisementAction::onWatchSuccessfullyComplete() {
    shelf->choose(basePreingameBoostController->resourceName());
}

}
