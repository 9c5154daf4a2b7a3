/*
 * Shows the award of the next chest and gives it on the first click.
 */
#include "lobby/flow/panels/ChestsAwardPopup.h"

#include "lobby/flow/panels/GiftFlight.h"
#include "lobby/flow/panels/SeasonChests.h"

namespace game {

DESCRIBE(ChestsAwardPopup) {
    d.base<VexelUIPopup>();
    d.field("resourceFactory", &ChestsAwardPopup::resourceFactory);
    d.call("Click", &ChestsAwardPopup::click);
}

void ChestsAwardPopup::onStart() {
    VexelUIPopup::onStart();
    // The count wraps around, so after the last chest the first award comes again.
    views_ = resourceFactory->buildProductRewardView(
        SeasonChests::award(SeasonChests::taken() % SeasonChests::chests));
}

void ChestsAwardPopup::click() {
    // Marked before giving, so another click gives nothing.
    if (std::exchange(isTaken_, true)) return;
    GiftFlight::give(SeasonChests::createTakingModifications(), views_);
    closePopup();
}

}
