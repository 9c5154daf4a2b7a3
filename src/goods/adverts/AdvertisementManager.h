// The game's way to films and banners. It chooses who provides them, remembers what the player has seen, and tells everybody.
//
//   D::i<AdvertisementManager>()->showRewarded("QuestLog", {this, &Window::onWatched}, true);
//
// The parameter "ads" says how much of it there is. Until it is loaded, and without a profile, there is none.
#pragma once

#include "engine/base/Lock.h"
#include "goods/adverts/BaseAdvertisementProvider.h"

namespace game {

struct AdvertisementProviderDescription {
    std::string name;
    Ref<BaseAdvertisementProvider> provider;
    static void describe(Describe<AdvertisementProviderDescription>&);
};

class AdvertisementManager : public Scriptlet {
public:
    std::vector<AdvertisementProviderDescription> providers; // the first one serves for an unknown name

    Event<AdShowResult> rewardedVideoShown;
    Event<> interstitialVideoShown;

    Ref<BaseAdvertisementProvider> activeProvider() const;
    bool isShowing() const { return activeProvider()->isShowing(); }
    bool isRewardedVideoReady(const std::string& location) const; // places have limits of their own
    bool isRewardedVideoAvailable() const;                        // within the limits of all places together
    bool isAdReady(const std::string& location) const;
    bool isInterstitialAdAvailable(const std::string& location) const;

    // Calls back once, and again if the reward comes late: there it is paid, and only then the film counts as seen.
    // `addWatchModel`: the manager remembers it; else the caller does. Until the film is closed, nothing below it can be touched.
    void showRewarded(const std::string& location, Action<AdShowResult> done, bool addWatchModel);
    void showAds(const std::string& location, Action<> done); // one that nobody asked for
    // Once no film covers the screen any more, and what the last one has brought is saved: now it can be seen.
    void whenGone(Action<> action);
    // A film now, or the one whose reward is being paid: none was seen for a while.
    bool isFirstInSequence() const;

    void loadBanner(const std::string& location, BannerSize size, BannerPosition position);
    void destroyBanner();

    // Every place that ever asked.
    const std::set<std::string>& rewardedPlacements() const { return rewardedPlacements_; }
    const std::set<std::string>& interstitialPlacements() const { return interstitialPlacements_; }

    void onCreate() override;
    static void describe(Describe<AdvertisementManager>&);

private:
    Steplet start();
    Steplet waitUntilGone(Action<> action);
    void loadParameters();
    void onProfileUpdated();
    void hearProvider(bool on);
    void begin(const std::string& location);
    void onClosed();
    void onVideoShown(const AdShowResult& result, const Action<AdShowResult>& done, bool addWatchModel);
    void onInterstitialShown(const AdShowResult& result, const Action<>& done);
    template<class E> void tell();
    template<class E> void tellOf(const std::string& location);

    std::string activeProviderName_, currentShowLocation_;
    std::set<std::string> rewardedPlacements_, interstitialPlacements_;
    int disableUntilLevel_ = 150, smallPeriod_ = 28800, bigPeriod_ = 604800; // seconds
    int adsInSmallPeriod_ = 3, adsInBigPeriod_ = 24;
    Ref<BaseAdvertisementProvider> heard_;
    Lock screen_;
};

}
