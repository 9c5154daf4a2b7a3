/*
 * Connects the store's product controller with the event's golden ticket: objectiveInit names the
 * product and listens to both sides. The event's goldenTicketBought leads to onTicketThere, which
 * closes the window a moment later; a canceled or failed purchase closes it just when the voyage
 * is over.
 */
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
    // Without a BattlePassEvent no handler is attached, so the handlers below use battlePass_
    // unchecked.
    if (!battlePass_) return;
    listen(battlePass_->goldenTicketBought, {this, &BattlePassEventBuyTicketPopup::onTicketThere});
    productController->updateProduct(battlePass_->goldenTicketProductName);
    productController->purchasingCompleted.add({this, &BattlePassEventBuyTicketPopup::onBought});
    productController->purchasingCanceled.add({this, &BattlePassEventBuyTicketPopup::onNotBought});
    productController->purchasingFailed.add({this, &BattlePassEventBuyTicketPopup::onNotBought});
}

// It stays for the answer of the store.
void BattlePassEventBuyTicketPopup::onTimeoutEvent(ITimer* timer) {
    if (!productController->isPurchasing()) SinglePlayerEventStartPopup::onTimeoutEvent(timer);
}

// The controller ends its purchase in this frame. A voyage that is over meanwhile shows all that the ticket has brought.
void BattlePassEventBuyTicketPopup::onTicketThere() {
    // isReadyToClose refuses while isPurchasing holds, so closing within the same frame could be
    // turned down.
    Tween::call(node(), 0.1,
                {this,
                 [this] {
                     bool isShownLater = battlePass_->isFinished() && battlePass_->isGoldStatus();
                     if (!isShownLater) openCustomPopupByName(customPopupName);
                     closePopup(!isShownLater);
                 }})
        .realTime();
}

void BattlePassEventBuyTicketPopup::onBought(Sender) {
    // With gold status the closing is left to the goldenTicketBought listener.
    if (!battlePass_->isGoldStatus()) onTicketThere(); // it waits for the next voyage
}
void BattlePassEventBuyTicketPopup::onNotBought(Sender) {
    // onTimeoutEvent held back the timeout during the purchase, so a voyage that ended meanwhile
    // is closed from here.
    if (battlePass_->isFinished()) closeSoon();
}

}
