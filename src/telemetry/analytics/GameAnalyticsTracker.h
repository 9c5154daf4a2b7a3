// Reports to the game-analytics service how levels end, which quests are over, what is bought, and where resources come from
// and go.
#pragma once

#include "engine/device/sdk/AdsSdk.h"
#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class GameAnalyticsResourceTracker;

class GameAnalyticsTracker : public BaseAnalyticsTracker {
public:
    static constexpr const char* service = "GameAnalytics";

    std::vector<std::string> interestingResources;

    Analytics typeAnalytics() const override { return Analytics::GameAnalytics; }
    void initialize() override;
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts& parameters, bool validated) override;
    void forget() override;
    static void describe(Describe<GameAnalyticsTracker>&);

private:
    Steplet subscribeOnResourceEvents();
    void onImpression(const AdsSdk::Impression& impression);

    std::vector<Ref<GameAnalyticsResourceTracker>> resourceTrackers_;
};

}
