/*
 * Pays out the film offer of the PreLoseController and then uses that offer to let the level go
 * on.
 */
#include "presentation/adverts/PreLoseAddMovesAdvertisementAction.h"

#include "goods/adverts/RewardedAdButton.h"

namespace game {

DESCRIBE(PreLoseAddMovesAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("preLoseController", &PreLoseAddMovesAdvertisementAction::preLoseController);
}

Action<> PreLoseAddMovesAdvertisementAction::payment() {
    return paymentOf(preLoseController->filmOffer()->modifications());
}

void PreLoseAddMovesAdvertisementAction::onWatchSuccessfullyComplete() {
    // Fetched once, so the reward on the button and what restoreWith receives come from the same
    // offer.
    auto gift = preLoseController->filmOffer();
    node()->get<RewardedAdButton>()->reward = gift->modifications();
    preLoseController->restoreWith(*gift);
}

}
