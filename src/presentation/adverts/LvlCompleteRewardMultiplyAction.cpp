/*
 * Pays the extra gold of a won level for a watched film, and has the popup show the multiplied
 * reward. The popup works out the amount, and the same multiplier goes into both calls.
 */
#include "presentation/adverts/LvlCompleteRewardMultiplyAction.h"

#include "core/eventbus/GameEvents.h"
#include "data/entities/Resources.h"
#include "goods/adverts/RewardedAdButton.h"
#include "goods/claims/PlayerWallet.h"
#include "presentation/Events.h"

namespace game {

DESCRIBE(LvlCompleteRewardMultiplyAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("popup", &LvlCompleteRewardMultiplyAction::popup);
    d.field("multiplier", &LvlCompleteRewardMultiplyAction::multiplier);
}

Action<> LvlCompleteRewardMultiplyAction::payment() {
    int gold = popup->moreGoldFor(multiplier);
    auto& reward = node()->get<RewardedAdButton>()->reward;
    reward = PlayerWallet::of(Resources::goldResourceName)->createModificationByValue(gold);
    // The amount is captured, so the event names the gold that was paid, whatever the popup says
    // by then.
    return [gold, pay = paymentOf(reward)] {
        pay();
        notify(LevelRewarded(Resources::goldResourceName, gold));
    };
}

void LvlCompleteRewardMultiplyAction::onWatchSuccessfullyComplete() { popup->multiplyReward(multiplier); }

}
