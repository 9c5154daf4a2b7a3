/*
 * Measures with Time::real but leaves the waiting to a delayed call of StepletRunner, which is
 * cancelled when the count ends or pauses.
 */
#include "core/spare/OXTimer.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(OXTimer) { d.base<Scriptlet>(); }

Ref<OXTimer> OXTimer::createTimer() { return SceneNode::create("oxTimer")->add<OXTimer>(); }

double OXTimer::timeToStop() const {
    // Ten seconds begun four seconds ago leave 6; after twelve seconds the result is 0, not -2.
    return isActive_ ? std::max(0.0, duration_ - (Time::real() - startTime_)) : 0;
}

void OXTimer::beginCount(double duration) {
    endCount();
    duration_ = duration;
    startTime_ = Time::real();
    isActive_ = true;
    schedule();
}

void OXTimer::schedule() {
    // When a pause has outlasted the count, nothing is left and the time-out comes at once.
    if (timeToStop() > 0)
        StepletRunner::instance()->delayedCall({this, &OXTimer::endCountWithTimeout}, timeToStop());
    else
        endCountWithTimeout();
}

void OXTimer::endCount() {
    if (!std::exchange(isActive_, false)) return;
    if (auto runner = StepletRunner::instance())
        runner->cancelDelayedCall({this, &OXTimer::endCountWithTimeout});
}

void OXTimer::endCountWithTimeout() {
    // The count ends before the event, so that a handler may begin a new one.
    endCount();
    timeOut_.raise(this);
}

void OXTimer::onPause(bool paused) {
    if (!isActive_) return;
    if (paused)
        StepletRunner::instance()->cancelDelayedCall({this, &OXTimer::endCountWithTimeout});
    else
        schedule();
}

}
