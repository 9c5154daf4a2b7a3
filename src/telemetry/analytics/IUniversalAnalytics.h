// Where events of the game go that the collecting services may want to know.
#pragma once

#include "telemetry/analytics/BaseAnalyticsTracker.h"

namespace game {

class IUniversalAnalytics {
public:
    using Texts = BaseAnalyticsTracker::Texts;

    virtual ~IUniversalAnalytics() = default;
    // To those of these kinds, or to all of them.
    virtual void trackEvent(const std::string& eventName, Texts paramValues,
                            const std::vector<Analytics>& analyticsList = {}) = 0;
    virtual void trackPurchase(const Texts& parameters, bool validated) = 0;
};

}
