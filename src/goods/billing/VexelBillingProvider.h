// Sells for money in the store of the device.
//
// It opens the store once the game's products are known, and tries again for as long as that fails. What the store asks in
// this country then stands in the price of each product.
#pragma once

#include "engine/base/Steplet.h"
#include "engine/device/sdk/StoreSdk.h"
#include "goods/billing/BaseBillingProvider.h"

namespace game {

class VexelBillingProvider : public BaseBillingProvider {
public:
    static constexpr int maxInitAttempts = 100;
    static constexpr double retryPause = 5; // seconds
    // Of what is only given once on this device.
    static constexpr const char* boughtForEverPrefix = "nonconsumable_bought_";

    void initiatePurchase(const Purchase& purchase) override;
    void restoreTransactions(Action<> done) override;
    void initialize() override;
    std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>& product) override;
    bool isInitialized() const override { return isInitialized_; }
    std::string initializationResult() const override { return initializationResult_; }
    PurchasingAvailability isPurchasingAvailable() override;

private:
    static Steplet open(std::shared_ptr<VexelBillingProvider> provider);
    void openStore();
    std::vector<StoreSdk::Entry> catalogue();
    void onOpened(const std::string& error);
    void updatePrice(const std::shared_ptr<ProductModel>& product);
    void updatePurchasedNonConsumables();

    const std::string& storeIdOf(const std::string& productName) const;
    void buy(const std::string& productName, const std::string& entry);
    std::string nameOf(const StoreSdk::Delivery& delivery) const;
    void onDelivered(const StoreSdk::Delivery& delivery);
    void tryAgain();
    void finish(const StoreSdk::Delivery& delivery, const std::string& productName);
    static void tellOfSale(const StoreSdk::Delivery& delivery); // that the player has begun
    Product report(const std::string& productName) const;
    void fail(const std::string& productName);

    bool isInitialized_ = false, isInitializing_ = false, isInitializationWanted_ = false,
         isListening_ = false, isRestoring_ = false;
    std::string initializationResult_;
    std::set<std::string> running_;           // what the player is buying
    std::vector<StoreSdk::Delivery> refused_; // for the player who comes next, or too early for this one
    Products unknown_;                        // that were logged
};

}
