// Shows what a network has, and makes one result of its many answers. A film that doesn't begin, or doesn't end, fails after
// a while. If its reward comes later, but before the next film, a second result says that it was seen.
#pragma once

#include "engine/device/sdk/AdsSdk.h"
#include "goods/adverts/BaseAdvertisementProvider.h"

namespace game {

class MediatedAdsProvider : public BaseAdvertisementProvider {
public:
    // Seconds after its end for which the player waits to hear of its reward.
    static constexpr double skipResultTimeout = 1;
    static constexpr double longestStart = 8, longestShow = 180;

    bool isShowing() const override {
        return isOnScreen_ || rewarded_.isAwaited() || interstitial_.isAwaited();
    }
    void showRewardedAds(const std::string& location, Done done) override;
    void showAds(const std::string& location, Done done) override;

    static void describe(Describe<MediatedAdsProvider>&);

protected:
    using Kind = AdsSdk::Kind;

    virtual bool isUsable() const { return true; }
    virtual void requestShow(Kind kind, const std::string& location) = 0;
    virtual void loadNext(Kind) {} // after one was shown, or couldn't be
    void hearNetwork();

private:
    struct Show {
        std::string location;
        Done done;
        bool isAwaited() const { return bool(done); }
    };

    Show& showOf(Kind kind) { return kind == Kind::Rewarded ? rewarded_ : interstitial_; }
    void begin(Kind kind, const std::string& location, Done done);
    void finish(Kind kind, AdsResult result, int code = -1, const std::string& description = "Unknown");
    Steplet giveUpLater(Kind kind);
    void tellClosed(Kind kind) { (kind == Kind::Rewarded ? rewardedAdClosed : interstitialAdClosed).raise(); }
    Steplet waitAndFinishWithSkip();
    void setOnScreen(bool isOnScreen); // then its own sound plays
    void log(const std::string& text) const;

    void onOpened(Kind kind);
    void onClosed(Kind kind);
    void onRewarded(const std::string& placement);
    void onShown();
    void onFailed(Kind kind, const AdsSdk::Error& error);

    Show rewarded_, interstitial_;
    Done lateReward_; // for who was told that there is none
    bool isOnScreen_ = false;
    Steplet patience_, finishWithSkip_;
};

}
