/*
 * Two counts run on the same frames: recount turns one into the average of the last interval, the
 * other covers the time since a scene finished loading. processEvent sends nothing itself but
 * writes its figures into the arguments of the passing scene events.
 */
#include "telemetry/analytics/FpsTracker.h"

#include "app/scenes/Events.h"
#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(FpsTracker) { d.base<Scriptlet>(); }

void FpsTracker::onCreate() {
    D::i<GameEventManager>()->registerEventProcessor(this);
    startSteplet(recount());
}

void FpsTracker::onFrame() {
    ++frameCountAvg_;
    ++framesSinceSceneStart_;
    // Unscaled, so that a slowed or halted game clock doesn't distort the rate.
    timeSinceSceneStart_ += Time::unscaledDelta();
}

Steplet FpsTracker::recount() {
    for (;;) {
        co_yield Seconds{recountInterval};
        double now = Time::real(), passed = now - lastUpdateAvg_;
        if (passed <= 1) continue;
        // For example, 900 frames in 30 seconds give 30. A result of 0 is not stored, so the last
        // known rate stays.
        if (int fps = int(frameCountAvg_ / passed); fps > 0) currentAvgFps_ = fps;
        lastUpdateAvg_ = now;
        frameCountAvg_ = 0;
    }
}

Steplet FpsTracker::processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> eventArgs) {
    if (eventId == SceneLoadingStarted::eventName) {
        // Before the first finished load there is no scene to measure, and the time check keeps
        // the division from zero.
        if (wasSceneLoadingFinish_ && timeSinceSceneStart_ > 0)
            eventArgs->setArg("averageSceneFps",
                              Text::toText(framesSinceSceneStart_ / timeSinceSceneStart_, "F7"));
        lastSceneLoadingStart_ = Time::real();
    }
    if (eventId == SceneLoadingFinished::eventName) {
        if (lastSceneLoadingStart_)
            eventArgs->setArg("time", Text::toText(Time::real() - *lastSceneLoadingStart_, "F7"));
        wasSceneLoadingFinish_ = true;
        framesSinceSceneStart_ = 0;
        timeSinceSceneStart_ = 0;
    }
    co_return;
}

}
