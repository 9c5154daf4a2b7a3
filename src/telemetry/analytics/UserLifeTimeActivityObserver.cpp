/*
 * Sends a design event with the length of the interval, first after one yield and then after each
 * interval.
 */
#include "telemetry/analytics/UserLifeTimeActivityObserver.h"

#include "core/eventbus/DesignEventArgs.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(UserLifeTimeActivityObserver) {
    d.base<Scriptlet>();
    d.field("intervalMinutes", &UserLifeTimeActivityObserver::intervalMinutes);
}

void UserLifeTimeActivityObserver::onStart() { startSteplet(run()); }

Steplet UserLifeTimeActivityObserver::run() {
    // The interval is read anew each round; 1 gives a wait of 60 seconds.
    for (co_yield nullptr;; co_yield RealSeconds{intervalMinutes * 60.0}) sendEvent();
}

void UserLifeTimeActivityObserver::sendEvent() const {
    sendDesignEvent("sessionTracking", "sessionTracking", "Timing", Text::toText(intervalMinutes));
}

}
