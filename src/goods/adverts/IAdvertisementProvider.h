#pragma once

#include "engine/base/Action.h"
#include "goods/adverts/AdShowResult.h"

namespace game {

// Shows films for which the player is rewarded. As long as nobody registers one, nothing that is paid with a film is seen.
class IAdvertisementProvider {
public:
    virtual ~IAdvertisementProvider() = default;
    virtual bool isRewardedAdsReady(const std::string& location) const = 0;
    virtual void showRewardedAds(const std::string& location, Action<AdShowResult> done) = 0;
};

}
