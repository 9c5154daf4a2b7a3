#include "live/events/battlepass/BattlePassEventBuyTicketPopup.h"

namespace game {

DESCRIBE(BattlePassEventBuyTicketPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("productController", &BattlePassEventBuyTicketPopup::productController);
    d.field("customPopupName", &BattlePassEventBuyTicketPopup::customPopupName).tag("names", "popups");
}

void BattlePassEventBuyTicketPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    battlePass_ = singleEvent().as<BattlePassEvent>();
    if (!battlePass_) return;
    listen(battlePass_->goldenTicketBought, {this, &BattlePassEventBuyTicketPopup::onTicketThere});
    productController->updateProduct(battlePass_->goldenTicketProductName);
}

// It stays for the answer of the store.
void BattlePassEventBuyTicketPopup::onTimeoutEvent(ITimer* timer) {
    if (!productController->isPurchasing()) SinglePlayerEventStartPopup::onTimeoutEvent(timer);
}

// The controller ends its purchase in this frame.
void BattlePassEventBuyTicketPopup::onTicketThere() {
    Tween::call(node(), 0.1,
                {this,
                 [this] {
                     openCustomPopupByName(customPopupName);
                     closePopup(true);
                 }})
        .realTime();
}

}
