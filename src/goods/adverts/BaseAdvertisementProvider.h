// What all providers share: they begin once, and tell what happens to their films and banners.
#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"
#include "goods/adverts/IAdvertisementProvider.h"

namespace game {

class BaseAdvertisementProvider : public Scriptlet, public virtual IAdvertisementProvider {
public:
    Event<> interstitialAdOpened, interstitialAdClosed, interstitialAdRevenuePaid;
    Event<> rewardedAdOpened, rewardedAdClosed, rewardedAdRevenuePaid;
    Event<std::string> bannerAdShown, interstitialAdClicked, rewardedAdClicked; // with the location

    void initialize() final;
    void loadBanner(const std::string&, BannerSize, BannerPosition) override {}
    void destroyBanner() override {}
    virtual void preloadRewardedAds() {}
    virtual void preloadInterstitialAds() {}

    static void describe(Describe<BaseAdvertisementProvider>&);

protected:
    virtual void doInitialize() = 0;

private:
    bool initialized_ = false;
};

}
