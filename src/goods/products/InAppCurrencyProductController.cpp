/*
 * Sells for in-game currency on top of the billing manager's request and answer. A payment isn't
 * yet a completed purchase: onPaid waits for the wallet to be saved, and only then are listeners
 * told.
 */
#include "goods/products/InAppCurrencyProductController.h"

#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(InAppCurrencyProductController) {
    d.base<BillingManagerProductController>();
    d.field("needsPrice", &InAppCurrencyProductController::needsPrice);
}

bool InAppCurrencyProductController::canBuy(const Product& product) {
    // A free product gives false here, although it can still be purchased when needsPrice is off.
    return product && !product->inGameCurrencyModifications.empty() && Claims::canPay(*product);
}
bool InAppCurrencyProductController::canBuy(const std::string& productName) {
    return canBuy(find(productName));
}

void InAppCurrencyProductController::purchaseProduct() {
    // Refused before the billing manager hears of it, so a product that lost its price isn't given
    // away.
    if (needsPrice && product()->inGameCurrencyModifications.empty()) return onPurchaseFailed();
    BillingManagerProductController::purchaseProduct();
}

// Nobody sees what the end of the program could still take away.
void InAppCurrencyProductController::onPaid() {
    PlayerWallet::whenSaved({this, &InAppCurrencyProductController::onPurchaseComplete});
}

void InAppCurrencyProductController::storeEventArgs(ProductEvent& event) const {
    BillingManagerProductController::storeEventArgs(event);
    if (!product()) return;
    for (auto& part : product()->inGameCurrencyModifications) {
        // The event has room for one price, so with several parts the last one stays. The sign of
        // the delta is kept, and a part without a delta leaves the price empty.
        event.price = part->change.delta ? std::to_string(*part->change.delta) : "";
        event.currency = part->model_name_id;
    }
}

}
