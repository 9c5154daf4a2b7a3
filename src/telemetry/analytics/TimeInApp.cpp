/*
 * Pause and focus events both end in onPaused, which notes when the player went away and, on
 * return, how long that took; leftTime takes this length off the real clock.
 */
#include "telemetry/analytics/TimeInApp.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TimeInApp) { d.base<Scriptlet>(); }

void TimeInApp::onCreate() {
    auto state = D::i<AppStateListener>();
    listen(state->onApplicationPauseEvent, {this, &TimeInApp::onPaused});
    listen(state->onApplicationFocusEvent, {this, &TimeInApp::onFocusChanged});
    ComponentProvider::registerComponent<TimeInApp>(this);
}

void TimeInApp::onPaused(bool paused) {
    // A lastPauseTime_ of 0 means no pause yet, so gaining focus at the start counts nothing.
    if (paused)
        lastPauseTime_ = Time::real();
    else if (lastPauseTime_ > 0)
        allPausesTime_ = Time::real() - lastPauseTime_;
}

double TimeInApp::leftTime() const { return Time::real() - allPausesTime_; }

}
