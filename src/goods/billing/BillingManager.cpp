/*
 * Stands between those who buy and the providers that sell. One active provider is made for the
 * build's platform, and others may be registered for single price types. Observers are kept in
 * lists: buyers_ hear how purchases end, askers_ wait for a price, and told_ holds those whose
 * price is just being told. Provider events go through tell() and tellPrice() to the observers of
 * that price type. They are kept as plain pointers, so an observer must unsubscribe before it is
 * destroyed.
 */
#include "goods/billing/BillingManager.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/billing/BoughtResources.h"
#include "goods/billing/LocalCurrencyBillingProvider.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/PurchaseStatistics.h"
#include "goods/billing/RuxaBillingProductsAdder.h"
#include "goods/billing/StripeBillingProvider.h"
#include "goods/billing/TestBillingProvider.h"
#include "goods/billing/ToyStore.h"
#include "goods/billing/VexelBillingProvider.h"

namespace game {

DESCRIBE(BillingManager) {
    d.base<Scriptlet>().implements<IStartService>().implements<IPurchasing>().creates<IStartService>();
}

static void warn(const std::string& text) { DebugConsole::log(text, LogType::Warning); }

// The order counts. The journal is registered before init(), since providers look it up to grant
// purchases, and the local provider comes after it, since registration is refused until init() has
// succeeded. If init() throws, the local provider is never added.
void BillingManager::make() {
    ComponentProvider::registerComponent<BillingManager>(this);
    ComponentProvider::registerComponent<IPurchasing>(this);
    ComponentProvider::registerComponent<PurchaseJournal>(std::make_shared<PurchaseJournal>());
    ComponentProvider::registerComponent<IBillingProductsAdder>(std::make_shared<RuxaBillingProductsAdder>());
    ToyStore::replaceMissingStore();
    init(CustomBuildSettings::instance()->billingPlatform);
    registerBillingProvider(PriceType::InAppCurrency, std::make_shared<LocalCurrencyBillingProvider>());
}

void BillingManager::onDataLoaded() {
    auto journal = D::i<PurchaseJournal>();
    // Old entries go first, so that the count below is made without them.
    journal->forgetOld();
    // Counted now, after each payment and whenever the profile data is updated. The journal is
    // looked up anew each time.
    auto count = [] { PurchaseStatistics::update(*D::i<PurchaseJournal>()); };
    count();
    journal->paid.add({this, count});
    BoughtResources::count(); // the game may have ended before that was noted
    if (auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data()))
        player->applied.add(
            {this, [](const UDModifications& changes) { BoughtResources::onApplied(changes); }});
    if (auto profile = D::i<IUserProfileController>()) profile->dataUpdated().add({this, count});
}

static std::shared_ptr<IBillingProvider> createProvider(BillingModulePlatforms platform) {
    switch (platform) {
    case BillingModulePlatforms::Test:
        return std::make_shared<TestBillingProvider>();
    case BillingModulePlatforms::Vexel:
        return std::make_shared<VexelBillingProvider>();
    case BillingModulePlatforms::Stripe:
        return std::make_shared<StripeBillingProvider>();
    }
    // A platform without a case ends here, and init() turns the null into initFailed and an
    // exception.
    return nullptr;
}

void BillingManager::init(BillingModulePlatforms platform) {
    // Cleared first, so that a failed or unfinished init() leaves purchases and price requests
    // refused.
    isInitSuccessful_ = false;
    active_ = createProvider(platform);
    if (!active_) {
        initFailed.raise();
        throw Error("no billing provider for this platform");
    }
    // Before initialize(), so that events raised during it already reach the observers.
    listenTo(*active_);
    active_->initialize();
    isInitSuccessful_ = true;
    initSuccessful.raise();
}

void BillingManager::registerBillingProvider(PriceType priceType,
                                             std::shared_ptr<IBillingProvider> provider) {
    // The first provider for a price type stays. A second one is dropped without being listened
    // to, so its events can't reach the buyers.
    if (!isInitSuccessful_ || !local_.emplace(priceType, provider).second) return;
    listenTo(*provider);
}

// The handlers dereference the product, so a provider must never raise these events with an empty
// one.
void BillingManager::listenTo(IBillingProvider& provider) {
    using Bought = IBillingProvider::Product;
    provider.purchaseComplete.add({this, [this](const Bought& product, PriceType type) {
                                       tell(type,
                                            [&](auto& buyer) { buyer.purchaseComplete(*product, type); });
                                   }});
    provider.purchaseCancelled.add({this, [this](const Bought& product, PriceType type) {
                                        tell(type,
                                             [&](auto& buyer) { buyer.purchaseCancelled(*product, type); });
                                    }});
    provider.purchaseFailed.add(
        {this, [this](const Bought& product, BillingFailReasons reason, PriceType type) {
             tell(type, [&](auto& buyer) { buyer.purchaseFailed(*product, reason, type); });
         }});
    provider.productInformationReady.add(
        {this, [this](const Bought& product, const BaseProductPrice& price, PriceType type) {
             tellPrice(*product, price, type);
         }});
}

// One may take itself off, or another one, which then isn't told.
template<class Job> void BillingManager::tell(PriceType priceType, Job job) {
    // Goes over a copy, because a handler may add or remove buyers. Only the price type is
    // compared, not the product: an observer also hears of purchases it didn't start and has to
    // look at the product itself.
    for (auto& buyer : Subscriptions(buyers_))
        if (buyer.priceType == priceType && std::ranges::count(buyers_, buyer))
            guarded([&] { job(*buyer.observer); });
}

// Price types without a provider of their own fall to the active one, so the result is null only
// if that is missing too.
IBillingProvider* BillingManager::providerFor(PriceType priceType) const {
    auto local = local_.find(priceType);
    return local == local_.end() ? active_.get() : local->second.get();
}

void BillingManager::purchaseItem(PriceType priceType, const Purchase& purchase, IBillingObserver& observer) {
    if (!purchase.product) return warn("BillingManager: there is no product to buy");
    // Tells just the observer of this call, not the other buyers of the price type.
    auto fail = [&](const std::string& why) {
        warn("Purchase Failed: " + why);
        observer.purchaseFailed(*purchase.product, BillingFailReasons::Unknown, priceType);
    };
    auto provider = isInitSuccessful_ ? providerFor(priceType) : nullptr;
    if (!provider) return fail("there is no provider");
    // Keeps one entry for each observer and price type. Buying gold_pack_1 and then gold_pack_2
    // leaves only the second, and the observer isn't told twice of one event.
    unsubscribePurchasingEvents(observer, priceType);
    // Entered before the purchase starts, as the provider may answer within the call. The entry
    // stays after the answer, until the observer unsubscribes.
    buyers_.push_back({&observer, priceType, purchase.product->productName});
    try {
        provider->initiatePurchase(purchase);
    } catch (const std::exception& error) {
        fail(error.what());
    }
}

// Only purchases for real money count. An entry outlives its result, so this stays true until the
// buyer unsubscribes or buys something else with real money.
bool BillingManager::isAwaited(const std::string& productName) const {
    return std::ranges::any_of(buyers_, [&](auto& buyer) {
        return buyer.priceType == PriceType::RealCurrency && buyer.product == productName;
    });
}

void BillingManager::updateProductDetails(PriceType priceType, const Product& product,
                                          IBillingObserver& observer) {
    if (!product || !isInitSuccessful_) return;
    // Looked up before the new entry is added, which would otherwise find itself. If three
    // observers ask for gold_pack_1 before its price is known, the provider is asked once and one
    // answer serves all three.
    bool isAsked = std::ranges::any_of(askers_, [&](auto& asker) {
        return asker.priceType == priceType && asker.product == product->productName;
    });
    askers_.push_back({&observer, priceType, product->productName});
    if (isAsked) return;
    auto provider = providerFor(priceType);
    auto price = provider ? provider->getProductPrice(product) : product->getProductPrice(priceType);
    // With no price yet the asker stays in the list, and productInformationReady brings the answer
    // later.
    if (price) tellPrice(*product, *price, priceType); // unless the provider has done it
}

void BillingManager::tellPrice(const IPurchasableProduct& product, const BaseProductPrice& price,
                               PriceType priceType) {
    auto isMeant = [&](auto& asker) {
        return asker.priceType == priceType && asker.product == product.productName;
    };
    // Moved to a member, not a local list, so that an observer who unsubscribes during the telling
    // is also removed from those still to be told.
    std::ranges::copy_if(askers_, std::back_inserter(told_), isMeant);
    std::erase_if(askers_, isMeant);
    // Searches from the start after each call, since a handler may have changed the list and made
    // iterators invalid. Each entry is erased before its call, so a nested tellPrice() can't tell
    // it again.
    for (auto next = told_.begin(); (next = std::ranges::find_if(told_, isMeant)) != told_.end();) {
        IBillingObserver* observer = next->observer;
        told_.erase(next);
        guarded([&] { observer->purchasableItemInformationObtained(product, price, priceType); });
    }
}

void BillingManager::unsubscribePurchasingEvents(IBillingObserver& observer, PriceType priceType) {
    std::erase_if(buyers_,
                  [&](auto& buyer) { return buyer.observer == &observer && buyer.priceType == priceType; });
}

void BillingManager::unsubscribeFromProductInfoEvent(IBillingObserver& observer, PriceType priceType) {
    // Both lists, because the call may come from a handler while tellPrice() is still going
    // through told_.
    for (auto* list : {&askers_, &told_})
        std::erase_if(
            *list, [&](auto& asker) { return asker.observer == &observer && asker.priceType == priceType; });
}

PurchasingAvailability BillingManager::isPurchasingAvailable() const {
    // The first obstacle found is the answer; only a provider that is ready gets to judge for
    // itself.
    if (!isInitSuccessful_) return {"not inited"};
    if (!active_) return {"_activeBillingProvider is null"};
    if (!active_->isInitialized()) return {"_activeBillingProvider is not inited"};
    return active_->isPurchasingAvailable();
}

std::string BillingManager::currentStoreName() const {
    std::string name = Sdk::store().name();
    return name.empty() ? "Google Play" : name;
}

bool BillingManager::shouldHaveRealPrice(const std::string& productName) const {
    return active_ && active_->shouldHaveRealPrice(productName);
}

// Without an active provider the interface is locked; only a provider can lift that.
bool BillingManager::isLockUIDuringPurchase() const { return !active_ || active_->isLockUIDuringPurchase(); }

// Asks the active provider alone. Prices of types with their own provider come through
// updateProductDetails().
std::optional<BaseProductPrice> BillingManager::getProductPrice(const Product& product) const {
    return active_ && product ? active_->getProductPrice(product) : std::nullopt;
}

}
