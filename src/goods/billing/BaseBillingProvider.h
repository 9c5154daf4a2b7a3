// What all providers share: which products the store sells, and under which names. The game's parameters say it:
//
//   "billing_products": ["gold_pack_1", …], "billing_non_consumable_products": ["no_ads"],
//   "billing_overrides": {"gold_pack_1": "gold_pack_1_cheap"}     what is bought in the store in place of it
//
// Each may have a twin for one store, which wins: "billing_products_gp" or "billing_products_amazon".
#pragma once

#include "engine/base/OrderedMap.h"
#include "goods/billing/IBillingProvider.h"

namespace game {

class BillingProviderParametersLoader;
class PurchaseJournal;

class BaseBillingProvider : public IBillingProvider,
                            public std::enable_shared_from_this<BaseBillingProvider> {
public:
    BaseBillingProvider();

    void restoreTransactions(Action<> done) override { done(); }
    void initialize() override;
    std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>&) override {
        return {};
    }
    bool isLockUIDuringPurchase() const override { return true; }
    bool isInitialized() const override { return true; }
    std::string initializationResult() const override { return {}; }
    bool shouldHaveRealPrice(const std::string& productName) const override {
        return allowsProducts_.contains(productName);
    }
    std::vector<std::string> purchasedNonConsumables() const override { return purchasedNonConsumables_; }

    using Products = std::set<std::string>;
    void updateAllowedProducts(Products products, Products nonConsumables, bool requestInitialization);
    void updateProductOverrides(const OrderedMap<std::string, std::string>& overrides);

protected:
    // Gives the player what was bought for money, by the entry of the journal if it is known. The answer comes once that is
    // on the disk; false: it has to come again.
    void grant(const std::string& productName, const std::string& transaction, const std::string& entry,
               Action<bool> saved);
    static std::shared_ptr<PurchaseJournal> journal();

    Products allowsProducts_, nonConsumableProducts_;
    std::map<std::string, std::string> productOverrides_, reverseProductOverrides_;
    std::vector<std::string> purchasedNonConsumables_; // those that the store knows to be the player's

private:
    std::shared_ptr<BillingProviderParametersLoader> parametersLoader_;
};

}
