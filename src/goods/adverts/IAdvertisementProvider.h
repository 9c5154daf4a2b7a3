// A source of films and banners. Each show gets one result; one that is asked for while another goes on fails at once.
#pragma once

#include "engine/base/Action.h"
#include "engine/device/sdk/AdsSdk.h"
#include "goods/adverts/AdShowResult.h"

namespace game {

using BannerSize = AdsSdk::BannerSize;
using BannerPosition = AdsSdk::BannerPosition;

class IAdvertisementProvider {
public:
    using Done = Action<AdShowResult>;

    virtual ~IAdvertisementProvider() = default;
    virtual void initialize() = 0;
    virtual bool isShowing() const = 0;
    virtual bool isRewardedAdsReady(const std::string& location) const = 0;
    virtual bool isAdsReady(const std::string& location) const = 0; // an interstitial
    virtual void showRewardedAds(const std::string& location, Done done) = 0;
    virtual void showAds(const std::string& location, Done done) = 0;
    virtual void loadBanner(const std::string& location, BannerSize size, BannerPosition position) = 0;
    virtual void destroyBanner() = 0;
};

}
