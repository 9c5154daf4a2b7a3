// Reports levels and purchases to the services of the publisher. A build without the publisher's kit reports nothing.
#pragma once

#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class KestruneAnalyticsTracker : public BaseAnalyticsTracker {
public:
    Analytics typeAnalytics() const override { return Analytics::Kestrune; }
    void track(const std::string& eventName, Texts& paramObjects, int optionalValue) override;
    void trackPurchase(const Texts& parameters, bool validated) override;
    static void describe(Describe<KestruneAnalyticsTracker>&);
};

}
