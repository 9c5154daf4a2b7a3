// Reports every event and every purchase to the engine's own analytics service.
#pragma once

#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class VexelAnalyticsIntegration : public BaseAnalyticsTracker {
public:
    static constexpr const char* service = "VexelAnalytics";

    Analytics typeAnalytics() const override { return Analytics::VexelAnalytics; }
    void initialize() override;
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts& parameters, bool validated) override;
    void forget() override;
    static void describe(Describe<VexelAnalyticsIntegration>&);

private:
    std::set<std::string> longEvents_; // told in the log
};

}
