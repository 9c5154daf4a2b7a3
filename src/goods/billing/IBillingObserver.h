// Whoever buys, or asks for a price. It hears of all products that its provider sells, and goes by their names. What was
// bought is the player's by the time that it is told.
#pragma once

#include "data/products/IPurchasableProduct.h"

namespace game {

enum class BillingFailReasons { Unknown = 0 };

class IBillingObserver {
public:
    virtual ~IBillingObserver() = default;
    virtual void purchaseComplete(const IPurchasableProduct& product, PriceType priceType) = 0;
    virtual void purchaseCancelled(const IPurchasableProduct& product, PriceType priceType) = 0;
    virtual void purchaseFailed(const IPurchasableProduct& product, BillingFailReasons reason,
                                PriceType priceType) = 0;
    virtual void purchasableItemInformationObtained(const IPurchasableProduct& product,
                                                    const BaseProductPrice& price, PriceType priceType) = 0;
};

}
