/*
 * Each change of the watched resource starts a report of its own, which waits a moment and then
 * decides by time whether the last purchase explains the change. watch has to come first, since it
 * sets the resource that the reports name.
 */
#include "telemetry/analytics/GameAnalyticsResourceTracker.h"

#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"
#include "telemetry/analytics/GameAnalyticsTracker.h"

namespace game {

DESCRIBE(GameAnalyticsResourceTracker) { d.base<Scriptlet>(); }

void GameAnalyticsResourceTracker::watch(const std::shared_ptr<ResourceUserData>& resource) {
    resource_ = resource;
    listen(resource_->valueChangedEvent, {this, &GameAnalyticsResourceTracker::onValueChanged});
}

void GameAnalyticsResourceTracker::notifyOfPurchase(const std::string& productName) {
    lastProduct_ = productName;
    lastPurchase_ = Time::real();
}

void GameAnalyticsResourceTracker::onValueChanged(int64_t before, int64_t now) {
    if (now != before) startSteplet(report(now - before));
}

Steplet GameAnalyticsResourceTracker::report(int64_t change) {
    double changed = Time::real();
    co_yield RealSeconds{1}; // a purchase is told once it is saved, and the goods come before that
    // The gap counts from the change, not from the end of the wait, and in both directions. With a
    // purchase at 10.4, a change at 10.0 belongs to it; one at 13.0 is 2.6 seconds away and goes
    // out as unknown.
    bool isBought = !lastProduct_.empty() && std::abs(lastPurchase_ - changed) <= purchaseGap;
    Sdk::analytics(GameAnalyticsTracker::service)
        .event("resource", {{"flow", change > 0 ? "Source" : "Sink"},
                            {"currency", resource_->resource()->name()},
                            {"amount", std::abs(change)},
                            {"itemType", "default"},
                            {"itemId", isBought ? lastProduct_ : "unknown"}});
}

}
