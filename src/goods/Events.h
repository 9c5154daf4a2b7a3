// What those tell who sell and give; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct ProductEvent {
    std::string productName;
    std::optional<std::string> modifications; // the resources in it: [{"m": "gold", "f": "count", "d": 300}]
    int64_t popupOpenID = 0; // when the popup on top was opened, in Unix time; 0: there is none
    std::optional<std::string> price, currency, priceString; // the last one as the store writes it
    std::optional<bool> isRealCurency, trackPriceLess;
    static void describe(Describe<ProductEvent>&);
};

struct PurchaseTried : ProductEvent { // each tap, also one that does nothing
    static constexpr const char* eventName = "ProductController.tryPurchase";
};

struct PurchaseRequested : ProductEvent {
    static constexpr const char* eventName = "ProductController.purchasingRequest";
};

struct PurchaseSucceeded : ProductEvent { // and the goods are the player's
    static constexpr const char* eventName = "ProductController.successPurchasing";
};

struct PurchaseCanceled : ProductEvent {
    static constexpr const char* eventName = "ProductController.canceledPurchasing";
};

struct PurchaseFailed : ProductEvent {
    static constexpr const char* eventName = "ProductController.failurePurchasing";
};

struct ProductShown : ProductEvent { // with its price
    static constexpr const char* eventName = "ProductController.productShow";
};

// A store has taken money, and the goods are the player's.
struct StorePurchase {
    std::string realPriceValue, realPriceCurrency, transactionId;
    std::string reciept = {}, originalPurchaseJson = {}; // never logged
    std::string productId;
    static void describe(Describe<StorePurchase>&);
};
struct StorePurchaseSucceeded : StorePurchase {
    static constexpr const char* eventName = "UnibillProvider.successPurchasing";
    std::string productName;
    static void describe(Describe<StorePurchaseSucceeded>&);
};
struct TestPurchaseSucceeded : StorePurchase {
    static constexpr const char* eventName = "TestBillingProvider.successPurchasing";
};

struct GoldShopTried {
    static constexpr const char* eventName = "CurrencyPopupController.tryOpenShop";
};
struct GoldShopNotOpened {
    static constexpr const char* eventName = "CurrencyPopupController.shopNotOpened";
    std::string reason;
    static void describe(Describe<GoldShopNotOpened>&);
};

struct PurchasesRestored { // of an earlier run, or of another device
    static constexpr const char* eventName = "Billing.Purchases.Restored";
};

struct AdEvent {
    std::string location; // the place in the game that asked for it
    static void describe(Describe<AdEvent>&);
};
struct RewardedAdOpened : AdEvent {
    static constexpr const char* eventName = "Ads.Rewarded.Opened";
};
struct RewardedAdClosed : AdEvent {
    static constexpr const char* eventName = "Ads.Rewarded.Closed";
};
struct RewardedAdPaid : AdEvent {
    static constexpr const char* eventName = "Ads.Rewarded.Paid";
};
struct RewardedAdClicked : AdEvent {
    static constexpr const char* eventName = "Ads.Rewarded.Clicked";
};
struct InterstitialAdOpened : AdEvent {
    static constexpr const char* eventName = "Ads.Interstitial.Opened";
};
struct InterstitialAdClosed : AdEvent {
    static constexpr const char* eventName = "Ads.Interstitial.Closed";
};
struct InterstitialAdPaid : AdEvent {
    static constexpr const char* eventName = "Ads.Interstitial.Paid";
};
struct InterstitialAdClicked : AdEvent {
    static constexpr const char* eventName = "Ads.Interstitial.Clicked";
};
struct BannerAdShown : AdEvent {
    static constexpr const char* eventName = "Ads.Banner.Shown";
};

struct AdResultEvent : AdEvent {
    std::string result, code, description; // "Finished", "Failed" or "Skipped"
    static void describe(Describe<AdResultEvent>&);
};
struct RewardedAdShown : AdResultEvent {
    static constexpr const char* eventName = "Ads.Rewarded.Shown";
};
struct InterstitialAdShown : AdResultEvent {
    static constexpr const char* eventName = "Ads.Interstitial.Shown";
};

struct AdImpression { // what somebody has paid for an advert
    static constexpr const char* eventName = "Ads.Impression.Success";
    std::string provider = "ironSource", network, unit, location, format, currency = "USD";
    double value = 0;
    static void describe(Describe<AdImpression>&);
};

}
