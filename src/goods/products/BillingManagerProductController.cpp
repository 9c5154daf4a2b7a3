/*
 * Asks the billing manager to take the price and listens as its observer for the answer.
 * purchaseProduct sends the request; the observer methods let takeAnswer decide whether an answer
 * belongs to this controller, then end the purchase through ProductController. isListening_ keeps
 * it to one awaited request at a time.
 */
#include "goods/products/BillingManagerProductController.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(BillingManagerProductController) { d.base<ProductController>(); }

// Only Money gives RealCurrency; a purchase paid with a film goes the same way as one for gold.
PriceType BillingManagerProductController::priceType() const {
    return paidWith() == PaidWith::Money ? PriceType::RealCurrency : PriceType::InAppCurrency;
}

void BillingManagerProductController::purchaseProduct() {
    auto manager = D::i<BillingManager>();
    if (!manager) return onPurchaseFailed();
    stopListening(); // to an attempt that was given up
    // Set before the request: an answer may come inside purchaseItem, and takeAnswer refuses it
    // while the flag is false.
    isListening_ = true;
    manager->purchaseItem(priceType(), {sold(), claim}, *this);
}

void BillingManagerProductController::stopListening() {
    auto manager = D::i<BillingManager>();
    if (std::exchange(isListening_, false) && manager)
        manager->unsubscribePurchasingEvents(*this, priceType());
}

// Others may wait for the same seller.
bool BillingManagerProductController::takeAnswer(const IPurchasableProduct& product, PriceType priceType) {
    if (!isListening_ || !this->product() || product.productName != this->product()->productName ||
        priceType != this->priceType())
        return false;
    // Unsubscribes before the caller reacts, since a listener may start the next purchase at once
    // and its subscription must survive.
    stopListening();
    return true;
}

void BillingManagerProductController::purchaseComplete(const IPurchasableProduct& product,
                                                       PriceType priceType) {
    // isAborted isn't asked here, unlike below: a late payment still counts, while a late refusal
    // would report a second failure after abortPurchase.
    if (takeAnswer(product, priceType)) onPaid();
}

void BillingManagerProductController::purchaseCancelled(const IPurchasableProduct& product,
                                                        PriceType priceType) {
    if (takeAnswer(product, priceType) && !isAborted()) onPurchaseCancelled();
}

void BillingManagerProductController::purchaseFailed(const IPurchasableProduct& product, BillingFailReasons,
                                                     PriceType priceType) {
    if (takeAnswer(product, priceType) && !isAborted()) onPurchaseFailed();
}

void BillingManagerProductController::onDestroy() {
    stopListening();
    ProductController::onDestroy();
}

}
