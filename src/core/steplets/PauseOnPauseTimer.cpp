/*
 * Leaves paused time out of a count by stopping an inner timer at a pause and starting it with the
 * rest on return. Finished pauses add up in pausedTime_, and pausedSince_ marks the start of the
 * current one. The time-out of the inner timer is passed on as this timer's own.
 */
#include "core/steplets/PauseOnPauseTimer.h"

#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(PauseOnPauseTimer) { d.base<Scriptlet>(); }

Ref<PauseOnPauseTimer> PauseOnPauseTimer::createTimer() {
    return SceneNode::create("oxTimer")->add<PauseOnPauseTimer>();
}

void PauseOnPauseTimer::onCreate() { timer_->timeOutEvent().add({this, &PauseOnPauseTimer::onTimeOut}); }

double PauseOnPauseTimer::timeToStop() const {
    if (!isActive_) return 0;
    // During a pause the time is taken as it was at its start, so the rest doesn't shrink.
    double now = pausedSince_.value_or(Time::real());
    // Begun at 100 for 60 seconds and paused for 20 of them, the timer has 20 + 60 - 30 = 50 left
    // at 130.
    return std::max(0.0, pausedTime_ + duration_ - (now - startTime_));
}

void PauseOnPauseTimer::beginCount(double duration) {
    endCount();
    pausedTime_ = 0;
    pausedSince_.reset();
    duration_ = duration;
    startTime_ = Time::real();
    isActive_ = true;
    timer_->beginCount(duration);
}

void PauseOnPauseTimer::setPaused(bool paused) {
    if (!isActive_ || paused == pausedSince_.has_value()) return;
    if (paused) {
        pausedSince_ = Time::real();
        timer_->endCount();
    } else {
        // The pause has to be added and closed before timeToStop is asked below, or the rest would
        // be wrong.
        pausedTime_ += Time::real() - *pausedSince_;
        pausedSince_.reset();
        // The inner timer takes whole seconds, at least 1, so the time-out can differ a little
        // from the exact rest.
        timer_->beginCount(timeToStop());
    }
}

void PauseOnPauseTimer::endCount() {
    isActive_ = false;
    timer_->endCount();
}

void PauseOnPauseTimer::endCountWithTimeout() {
    // Goes through the inner timer's event, so onTimeOut remains the one place that raises ours.
    if (isActive_) timer_->endCountWithTimeout();
}

void PauseOnPauseTimer::onTimeOut() {
    isActive_ = false;
    timeOut_.raise(this);
}

}
