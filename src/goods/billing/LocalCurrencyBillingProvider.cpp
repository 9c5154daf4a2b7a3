#include "goods/billing/LocalCurrencyBillingProvider.h"

namespace game {

void LocalCurrencyBillingProvider::initiatePurchase(const Purchase& purchase) {
    if (Claims::pay(*purchase.product, purchase.claim))
        purchaseComplete.raise(purchase.product, PriceType::InAppCurrency);
    else
        purchaseFailed.raise(purchase.product, BillingFailReasons::Unknown, PriceType::InAppCurrency);
}

std::optional<BaseProductPrice> LocalCurrencyBillingProvider::getProductPrice(
    const std::shared_ptr<ProductModel>& product) {
    auto price = product->getProductPrice(PriceType::InAppCurrency);
    productInformationReady.raise(product, price, PriceType::InAppCurrency);
    return price;
}

}
