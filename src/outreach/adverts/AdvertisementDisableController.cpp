/*
 * Marks the player as a payer as soon as a sign of real payment turns up, and switches banners and
 * interstitials off for them. The signs are purchase events, the purchase journal and what the
 * store says is owned. The mark lies in the persistent prefs, and nothing here takes it back. Each
 * update of the profile applies it again.
 */
#include "outreach/adverts/AdvertisementDisableController.h"

#include "core/eventbus/GameEvents.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "goods/adverts/AdHistory.h"
#include "goods/billing/BillingManager.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

DESCRIBE(AdvertisementDisableController) { d.base<Scriptlet>(); }

bool AdvertisementDisableController::isPayer() {
    auto prefs = D::i<PersistentPrefsManager>();
    return prefs && prefs->get(isPayerKey) == "1";
}

static std::vector<std::string> ownedForEver() {
    auto store = BillingManager::activeBillingProvider();
    return store ? store->purchasedNonConsumables() : std::vector<std::string>();
}

static bool isStoreOpen() {
    auto store = BillingManager::activeBillingProvider();
    return store && store->isInitialized();
}

void AdvertisementDisableController::onCreate() { startSteplet(start()); }

// Waits for prefs and profile before it attaches a handler, since markAsPayer uses the prefs
// without asking whether they are there.
Steplet AdvertisementDisableController::start() {
    auto profile = UserProfileController::instance();
    auto prefs = D::i<PersistentPrefsManager>();
    while (!prefs || !prefs->isReady() || !profile || !profile->isInitialized()) {
        co_yield nullptr;
        profile = UserProfileController::instance();
        prefs = D::i<PersistentPrefsManager>();
    }
    listen(profile->dataUpdated(), {this, &AdvertisementDisableController::update});
    subscribe<PurchaseSucceeded>({this, &AdvertisementDisableController::onPurchase});
    subscribe<PurchasesRestored>({this, &AdvertisementDisableController::onRestored});
    subscribe<StorePurchaseSucceeded>({this, &AdvertisementDisableController::onRestored});
    if (auto journal = D::i<PurchaseJournal>()) { // it also knows what came late
        listen(journal->paid, {this, &AdvertisementDisableController::markAsPayer});
        // The listener hears only of later payments; those already in the journal are looked up
        // here.
        if (!journal->purchases().empty()) markAsPayer();
    }
    update();
    while (!isStoreOpen()) co_yield RealSeconds{1}; // until then it knows of nothing
    if (std::ranges::count(ownedForEver(), noAdsProductName)) markAsPayer();
}

void AdvertisementDisableController::onPurchase(const PurchaseSucceeded& event) {
    // An event that doesn't say whether the currency was real counts as not paid with money.
    if (event.isRealCurency.value_or(false)) markAsPayer();
}

void AdvertisementDisableController::onRestored() {
    if (!ownedForEver().empty()) markAsPayer();
}

void AdvertisementDisableController::markAsPayer() {
    D::i<PersistentPrefsManager>()->set(isPayerKey, "1", true); // also in the middle of a talk
    update();
}

// Leaves the flags of those who haven't paid as they are.
void AdvertisementDisableController::update() {
    if (!isPayer()) return;
    auto profile = AdHistory::profile();
    profile->setShowBannerAds(false);
    profile->setShowInterstitialAds(false);
}

}
