/*
 * Shows the award of the next chest, and hands award, pictures and claim to the flying purchase
 * when it is taken.
 */
#include "lobby/panels/ChestsAwardPopup.h"

#include "goods/products/RewardAnimatedPurchase.h"
#include "lobby/panels/SeasonChests.h"

namespace game {

DESCRIBE(ChestsAwardPopup) {
    d.base<VexelUIPopup>();
    d.field("resourceFactory", &ChestsAwardPopup::resourceFactory);
    d.call("Click", &ChestsAwardPopup::click);
}

void ChestsAwardPopup::onStart() {
    VexelUIPopup::onStart();
    resourceFactory->buildProductRewardView(SeasonChests::nextAward());
}

void ChestsAwardPopup::click() {
    // The close button comes here too. Only the first call claims, so one popup can't take a
    // second chest.
    if (std::exchange(isTaken_, true)) return;
    RewardAnimatedPurchase::play(SeasonChests::nextAward(),
                                 FlyingRewardAnimation::picturesIn(resourceFactory->node()),
                                 SeasonChests::nextClaim());
    closePopup();
}

}
