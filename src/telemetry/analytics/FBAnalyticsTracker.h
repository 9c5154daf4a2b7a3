// Tells the social network's advertising measurement of a few moments: the end of the lessons, levels, the first day after the
// install, what players do together, and purchases without the store's share.
//
// The parameter "FBAnalytics" says what: "enabled", "sendTutorial", "sendLevel", and "sendMode" for purchases, which is "7day",
// "all", or anything else for none.
#pragma once

#include "net/social/FacebookProxy.h"
#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class FBAnalyticsTracker : public BaseAnalyticsTracker {
public:
    static constexpr const char *ret1PrefsKey = "FB.ret1.sent", *fbAnalytics = "FBAnalytics";
    static constexpr float storeComission = 0.7f; // what is left of the price

    Analytics typeAnalytics() const override { return Analytics::Facebook; }
    void initialize() override;
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts& parameters, bool validated) override;
    static void describe(Describe<FBAnalyticsTracker>&);

protected:
    Steplet doTrackFG(std::string id) override;

private:
    static Steplet waitForNetwork();
    Steplet doTrack(std::string eventName, Texts paramObjects);
    Steplet doTrackPurchase(Texts parameters);
};

}
