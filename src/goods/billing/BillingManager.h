// The single entry for buying a product and asking for its price: it chooses the provider and leads its results to whoever
// has asked. A service of the whole program.
//
//   D::i<BillingManager>()->purchaseItem(PriceType::RealCurrency, {product, claim}, *this);
#pragma once

#include "core/ports/IStartService.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/scene/Scriptlet.h"
#include "goods/billing/IBillingProvider.h"

namespace game {

class BillingManager : public Scriptlet, public IStartService, public IPurchasing {
public:
    using Product = std::shared_ptr<ProductModel>;

    Event<> initSuccessful, initFailed;

    void make() override;
    void onDataLoaded() override;
    void init(BillingModulePlatforms platform);
    void registerBillingProvider(PriceType priceType, std::shared_ptr<IBillingProvider> provider);
    // For money; null before init().
    static IBillingProvider* activeBillingProvider() { return active_.get(); }

    PurchasingAvailability isPurchasingAvailable() const override; // for money
    std::string currentStoreName() const override;
    bool shouldHaveRealPrice(const std::string& productName) const;
    bool isLockUIDuringPurchase() const;
    std::optional<BaseProductPrice> getProductPrice(const Product& product) const;

    void purchaseItem(PriceType priceType, const Purchase& purchase, IBillingObserver& observer);
    bool isAwaited(
        const std::string& productName) const; // somebody has bought it for money and still listens
    // The observer hears of it once.
    void updateProductDetails(PriceType priceType, const Product& product, IBillingObserver& observer);
    // An observer has to be taken off before it ends.
    void unsubscribePurchasingEvents(IBillingObserver& observer, PriceType priceType);
    void unsubscribeFromProductInfoEvent(IBillingObserver& observer, PriceType priceType);

    void onDestroy() override { active_.reset(); }
    static void describe(Describe<BillingManager>&);

private:
    struct Subscription {
        IBillingObserver* observer;
        PriceType priceType;
        std::string product;
        bool operator==(const Subscription&) const = default;
    };
    using Subscriptions = std::vector<Subscription>;

    IBillingProvider* providerFor(PriceType priceType) const;
    void listenTo(IBillingProvider& provider);
    template<class Job> void tell(PriceType priceType, Job job);
    void tellPrice(const IPurchasableProduct& product, const BaseProductPrice& price, PriceType priceType);

    static inline std::shared_ptr<IBillingProvider> active_;
    std::map<PriceType, std::shared_ptr<IBillingProvider>> local_;
    Subscriptions buyers_, askers_, told_; // those who ask for a price, and those who are being told
    bool isInitSuccessful_ = false;
};

}
