/*
 * Pays the popup's goods once more after the film, marked with the box's mark plus ".film"; a box
 * without a mark passes an empty one.
 */
#include "live/bonuses/DoubleGiftAdvertisementAction.h"

namespace game {

DESCRIBE(DoubleGiftAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("popup", &DoubleGiftAdvertisementAction::popup);
}

// A second gift.
Action<> DoubleGiftAdvertisementAction::payment() {
    std::string box = popup->mark();
    return paymentOf(popup->product()->modifications(), box.empty() ? "" : box + ".film");
}

}
