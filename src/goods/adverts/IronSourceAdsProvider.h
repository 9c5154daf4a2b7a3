// Starts the network itself, once the player has answered whether he agrees, and tells it what he allows.
#pragma once

#include "goods/adverts/MediatedAdsProvider.h"

namespace game {

class IronSourceAdsProvider : public MediatedAdsProvider {
public:
    std::string appKey; // for the network

    bool isRewardedAdsReady(const std::string& location) const override;
    bool isAdsReady(const std::string& location) const override;
    void loadBanner(const std::string& location, BannerSize size, BannerPosition position) override;
    void destroyBanner() override;
    void preloadRewardedAds() override { loadNext(Kind::Rewarded); }
    void preloadInterstitialAds() override { loadNext(Kind::Interstitial); }

    void onPause(bool paused) override;
    static void describe(Describe<IronSourceAdsProvider>&);

protected:
    void doInitialize() override;
    bool isUsable() const override { return isInitialized_; }
    void requestShow(Kind kind, const std::string& location) override;
    void loadNext(Kind kind) override;

private:
    Steplet start();
    void onAvailable(bool isAvailable) { isRewardedAvailable_ = isAvailable; }
    void onConsentChanged(bool isGiven);
    void onImpression(const AdsSdk::Impression& impression);

    bool isInitialized_ = false, isRewardedAvailable_ = false;
    std::set<Kind> wanted_; // before the start
};

}
