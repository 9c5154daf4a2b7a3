// Sells for money on the web: the player pays on a page of its own, and the game server knows the prices and what was paid.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Steplet.h"
#include "goods/billing/BaseBillingProvider.h"

namespace game {

struct StripeProductPrice : BaseProductPrice {
    std::string priceId; // by which the page opens the checkout
};

class StripeBillingProvider : public BaseBillingProvider {
public:
    static constexpr double reinitializeTimeout = 30; // seconds until the server is asked again

    void initiatePurchase(const Purchase& purchase) override;
    void initialize() override;
    std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>& product) override;
    bool isInitialized() const override { return priceByProductName_.has_value(); }
    PurchasingAvailability isPurchasingAvailable() override;

private:
    struct Running {
        std::string product, entry;
    };

    static Steplet waitForModels(std::shared_ptr<StripeBillingProvider> provider);
    void requestPrices();
    void onPrices(const JSONNode& answer);
    void redeem();
    void later(void (StripeBillingProvider::*step)());

    void pay(const Running& purchase, const std::string& priceId);
    void onCheckout(const JSONNode& checkout, const Running& purchase); // that runs, or an empty one
    std::string productOf(const JSONNode& checkout) const;              // empty: none is paid with it
    // Unless it is known that nothing was paid, its entry waits: the server lists the checkout at the next start.
    void fail(const Running& purchase, bool isUnpaid);

    // In the order of the server's answer. Nothing until it has come.
    std::optional<OrderedMap<std::string, StripeProductPrice>> priceByProductName_;
};

}
