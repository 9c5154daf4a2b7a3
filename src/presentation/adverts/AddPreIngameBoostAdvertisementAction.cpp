/*
 * Pays for a watched film with one of the controller's boost and selects that boost on the shelf.
 * Both methods ask the controller for the name, and rely on getting the same answer.
 */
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
    auto& reward = node()->get<RewardedAdButton>()->reward;
    // Also stored in the button, so its reward matches what is paid.
    reward = PlayerWallet::of(basePreingameBoostController->resourceName())->createModificationByValue(1);
    return paymentOf(reward);
}

void AddPreIngameBoostAdvertisementAction::onWatchSuccessfullyComplete() {
    shelf->choose(basePreingameBoostController->resourceName());
}

}
