// Sells products of one kind of price: for money in the device's store or on the web, for gold in the game. Its results are
// events, which BillingManager leads to whoever has asked.
#pragma once

#include "engine/base/Event.h"
#include "goods/billing/IBillingObserver.h"
#include "goods/billing/Purchase.h"
#include "ui/popups/IPurchasing.h"

namespace game {

class IBillingProvider {
public:
    using Product = std::shared_ptr<const IPurchasableProduct>;

    virtual ~IBillingProvider() = default;

    Event<Product, PriceType> purchaseCancelled, purchaseComplete;
    Event<Product, BillingFailReasons, PriceType> purchaseFailed;
    Event<Product, BaseProductPrice, PriceType> productInformationReady;

    // One of the first three events follows for this product, maybe at once. With "complete" the goods are the player's, and
    // saved. A store may also stay silent.
    virtual void initiatePurchase(const Purchase& purchase) = 0;
    // Asks the store for what was bought for ever. `done`: it has answered, see purchasedNonConsumables().
    virtual void restoreTransactions(Action<> done) = 0;
    virtual void initialize() = 0;
    // Nothing: it isn't known yet, and productInformationReady tells it later.
    virtual std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>& product) = 0;
    virtual bool isLockUIDuringPurchase() const = 0;
    virtual bool isInitialized() const = 0;
    virtual std::string initializationResult() const = 0;
    virtual PurchasingAvailability isPurchasingAvailable() = 0;
    virtual bool shouldHaveRealPrice(const std::string& productName) const = 0;
    virtual std::vector<std::string> purchasedNonConsumables() const = 0;
};

}
