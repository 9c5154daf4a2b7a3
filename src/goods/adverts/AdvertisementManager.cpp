/*
 * Runs films and banners through the provider that the parameters name, and keeps the screen
 * locked while a film is on. The start waits for the parameters, which choose and link the
 * provider, then for the profile, which decides what is preloaded. A show remembers its place, the
 * provider's events are passed on with it, and the result goes to the caller, to the game and,
 * where it counts, into the history. That history and the loaded limits decide whether another
 * film is available.
 */
#include "goods/adverts/AdvertisementManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Device.h"
#include "goods/Events.h"
#include "goods/adverts/AdHistory.h"
#include "goods/claims/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AdvertisementProviderDescription) {
    d.field("name", &AdvertisementProviderDescription::name);
    d.field("provider", &AdvertisementProviderDescription::provider);
}
DESCRIBE(AdvertisementManager) {
    d.base<Scriptlet>();
    d.field("providers", &AdvertisementManager::providers);
}

void AdvertisementManager::onCreate() {
    ComponentProvider::registerComponent<AdvertisementManager>(this);
    startSteplet(start());
}

Steplet AdvertisementManager::start() {
    auto parameters = D::i<GameParameters>();
    // Parameters and profile may appear later than this component, so they are looked up again at
    // each step. The parameters go first, because onProfileUpdated preloads from the provider they
    // name.
    for (; !parameters || !parameters->isLoaded(); parameters = D::i<GameParameters>()) co_yield nullptr;
    listen(parameters->onChanged, {this, &AdvertisementManager::loadParameters});
    loadParameters();
    auto profile = UserProfileController::instance();
    for (; !profile || !profile->isInitialized(); profile = UserProfileController::instance())
        co_yield nullptr;
    listen(profile->dataUpdated(), {this, &AdvertisementManager::onProfileUpdated});
    onProfileUpdated();
}

void AdvertisementManager::loadParameters() {
    auto ads = D::i<GameParameters>()->data()["ads"];
    disableUntilLevel_ = ads.getInt("startFromLevel", 150);
    smallPeriod_ = ads.getInt("smallPeriod", 28800);
    bigPeriod_ = ads.getInt("bigPeriod", 604800);
    adsInSmallPeriod_ = ads.getInt("adsInSmallPeriod", 3);
    adsInBigPeriod_ = ads.getInt("adsInBigPeriod", 24);
    // Unlinks the provider heard so far before another may be chosen, so that a reload neither
    // doubles the links nor leaves them on the old one.
    hearProvider(false);
    activeProviderName_ = ads.getString("provider");
    constexpr int noDeviceHasIt = 1048576;
    int memory = ads.getInt("enabledFromRAM", noDeviceHasIt);
    // Without an entry the limit is 1048576 MB, so a device with 4096 MB returns here, before the
    // provider is started and linked; -1 skips the check.
    if (memory != -1 && Device::memoryMb() < memory) return;
    activeProvider()->initialize();
    hearProvider(true);
}

void AdvertisementManager::onProfileUpdated() {
    auto profile = AdHistory::profile();
    if (profile->showAds()) activeProvider()->preloadRewardedAds();
    if (profile->showInterstitialAds()) activeProvider()->preloadInterstitialAds();
}

template<class E> void AdvertisementManager::tellOf(const std::string& location) {
    E event;
    event.location = location;
    notify(event);
}
template<class E> void AdvertisementManager::tell() { tellOf<E>(currentShowLocation_); }

// Adds and removes the handlers through one list, so both directions stay in step. heard_ keeps
// the linked provider, because activeProvider() may already name another one when the links are
// removed.
void AdvertisementManager::hearProvider(bool on) {
    auto link = [&](auto& event, auto handler) {
        on ? event.add({this, handler}) : event.remove({this, handler});
    };
    using M = AdvertisementManager;
    if (on) heard_ = activeProvider();
    if (!heard_) return;
    link(heard_->rewardedAdOpened, &M::tell<RewardedAdOpened>);
    link(heard_->interstitialAdOpened, &M::tell<InterstitialAdOpened>);
    link(heard_->rewardedAdRevenuePaid, &M::tell<RewardedAdPaid>);
    link(heard_->interstitialAdRevenuePaid, &M::tell<InterstitialAdPaid>);
    link(heard_->bannerAdShown, &M::tellOf<BannerAdShown>);
    link(heard_->rewardedAdClicked, &M::tellOf<RewardedAdClicked>);
    link(heard_->interstitialAdClicked, &M::tellOf<InterstitialAdClicked>);
    link(heard_->rewardedAdClosed, &M::tell<RewardedAdClosed>);
    link(heard_->interstitialAdClosed, &M::tell<InterstitialAdClosed>);
    link(heard_->rewardedAdClosed, &M::onClosed);
    link(heard_->interstitialAdClosed, &M::onClosed);
    if (!on) heard_ = {};
}

Ref<BaseAdvertisementProvider> AdvertisementManager::activeProvider() const {
    auto found = std::ranges::find(providers, activeProviderName_, &AdvertisementProviderDescription::name);
    // An unknown name falls to front(), which needs at least one entry in providers.
    return (found == providers.end() ? providers.front() : *found).provider;
}

bool AdvertisementManager::isRewardedVideoReady(const std::string& location) const {
    auto profile = AdHistory::profile();
    return profile && profile->showAds() && activeProvider()->isRewardedAdsReady(location);
}

bool AdvertisementManager::isAdReady(const std::string& location) const {
    return activeProvider()->isAdsReady(location);
}

bool AdvertisementManager::isInterstitialAdAvailable(const std::string& location) const {
    auto profile = AdHistory::profile();
    return profile && profile->showInterstitialAds() && isAdReady(location);
}

bool AdvertisementManager::isRewardedVideoAvailable() const {
    auto profile = AdHistory::profile();
    // With the default of 150, a highest won level of 149 is refused and 150 passes.
    if (!profile || !profile->showAds() || profile->maximalWonLevel() < disableUntilLevel_) return false;
    auto& seen = profile->advertisementModels();
    if (AdHistory::count(seen, bigPeriod_) >= adsInBigPeriod_) return false;
    // A row of films, each soon after the one before, is followed by a rest that begins with its last one.
    double last = AdHistory::youngest(seen);
    // With the defaults and the last film 7200 s ago, the films of the last 36000 s are counted,
    // and three of them refuse a fourth. Once the last one is more than 28800 s old, the row is
    // over and this check passes.
    if (last <= smallPeriod_ && AdHistory::count(seen, last + smallPeriod_) >= adsInSmallPeriod_)
        return false;
    return activeProvider()->isRewardedAdsReady({});
}

bool AdvertisementManager::isFirstInSequence() const {
    auto profile = AdHistory::profile();
    return !profile || AdHistory::youngest(profile->advertisementModels()) > smallPeriod_;
}

// Remembers the place for the provider's events that carry none, such as opened and closed, and
// holds the screen until onClosed or a result releases it.
void AdvertisementManager::begin(const std::string& location) {
    currentShowLocation_ = location;
    if (auto screen = D::i<IUILocker>()) screen_ = screen->lockGui();
}

void AdvertisementManager::showRewarded(const std::string& location, Action<AdShowResult> done,
                                        bool addWatchModel) {
    rewardedPlacements_.insert(location);
    DebugConsole::log("AdvertisementManager::ShowRewarded, location " + location);
    // A request during another film still goes to the provider, to be refused there, but must not
    // overwrite the place of the film that is running.
    if (!isShowing()) begin(location);
    activeProvider()->showRewardedAds(location, {this, [=, this](const AdShowResult& result) {
                                                     onVideoShown(result, done, addWatchModel);
                                                 }});
}

template<class E> static void tellResult(const AdShowResult& result) {
    // Indexed by the value of the result, so the order has to follow the enum AdsResult.
    constexpr const char* names[] = {"Finished", "Failed", "Skipped"};
    E event;
    event.location = result.location;
    event.result = names[int(result.result)];
    event.code = std::to_string(result.errorCode);
    event.description = result.errorDescription;
    DebugConsole::log(std::string("AdvertisementManager::") + E::eventName + ", result = " + event.result);
    notify(event);
}

void AdvertisementManager::onVideoShown(const AdShowResult& result, const Action<AdShowResult>& done,
                                        bool addWatchModel) {
    // A result can come before the film has closed; then the lock stays for onClosed to release.
    if (!isShowing()) screen_.release();
    // Runs before the film enters the history, so that isFirstInSequence(), asked by the callback,
    // still judges by the films before this one.
    guarded([&] { done(result); });
    if (result.isWatched() && addWatchModel) AdHistory::add(result.location);
    rewardedVideoShown.raise(result);
    tellResult<RewardedAdShown>(result);
}

void AdvertisementManager::showAds(const std::string& location, Action<> done) {
    interstitialPlacements_.insert(location);
    DebugConsole::log("AdvertisementManager::ShowAds, location " + location);
    if (!isShowing()) begin(location);
    activeProvider()->showAds(
        location, {this, [=, this](const AdShowResult& result) { onInterstitialShown(result, done); }});
}

void AdvertisementManager::onInterstitialShown(const AdShowResult& result, const Action<>& done) {
    if (!isShowing()) screen_.release();
    AdHistory::add(result.location); // also one that has failed, so that it isn't tried all the time
    interstitialVideoShown.raise();
    // Here the history already holds this show when the callback runs, unlike in onVideoShown.
    guarded([&] { done(); });
    tellResult<InterstitialAdShown>(result);
}

// What is below can be touched again, though the result may come a moment later.
void AdvertisementManager::onClosed() { screen_.release(); }

void AdvertisementManager::whenGone(Action<> action) { startSteplet(waitUntilGone(std::move(action))); }

// Takes the action by value, since a reference could dangle after the first co_yield. With no film
// on the screen it goes straight on to whenSaved.
Steplet AdvertisementManager::waitUntilGone(Action<> action) {
    while (isShowing()) co_yield nullptr;
    PlayerWallet::whenSaved(std::move(action));
}

void AdvertisementManager::loadBanner(const std::string& location, BannerSize size, BannerPosition position) {
    auto profile = AdHistory::profile();
    if (profile && profile->showBannerAds()) activeProvider()->loadBanner(location, size, position);
}

void AdvertisementManager::destroyBanner() { activeProvider()->destroyBanner(); }

}
