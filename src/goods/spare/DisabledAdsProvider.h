// That of a build without adverts.
#pragma once

#include "goods/adverts/BaseAdvertisementProvider.h"

namespace game {

// Answers at once that nothing is ready or showing, and still calls `done` for each request, so
// that a caller waiting for the result can go on.
class DisabledAdsProvider : public BaseAdvertisementProvider {
public:
    bool isShowing() const override { return false; }
    bool isRewardedAdsReady(const std::string&) const override { return false; }
    bool isAdsReady(const std::string&) const override { return false; }
    // The result here is Skipped, while showAds() gives Failed; callers can tell the two apart.
    void showRewardedAds(const std::string& location, Done done) override {
        done({location, AdsResult::Skipped});
    }
    void showAds(const std::string& location, Done done) override { done({location, AdsResult::Failed}); }
    static void describe(Describe<DisabledAdsProvider>&);

protected:
    void doInitialize() override {}
};

}
