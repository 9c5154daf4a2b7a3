/*
 * Narrows the base offer to players from level 20 on who have spent no money and whose lives are
 * below their maximum.
 */
#include "outreach/adverts/LivesAdsRewardController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "goods/adverts/AdHistory.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(LivesAdsRewardController) { d.base<AdsRewardController>(); }

bool LivesAdsRewardController::needToShowAds() {
    auto profile = AdHistory::profile();
    auto life = PlayerWallet::of("life");
    if (!profile || profile->amountMoneySpentUsd() > 0 || !life) return false;
    if (Player::level() < firstLevel) return false;
    // The base is asked last, as it may reset the stored count.
    return life->value() < life->incrementalMaxValue() && AdsRewardController::needToShowAds();
}

}
