/*
 * Measures the rest in real time but leaves the time-out to a delayed call of the scene's runner.
 * A pause drops that call, and the return schedules one for what is then left. The start doesn't
 * move, so paused seconds count as well.
 */
#include "core/steplets/OXTimer.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(OXTimer) { d.base<Scriptlet>(); }

Ref<OXTimer> OXTimer::createTimer() { return SceneNode::create("oxTimer")->add<OXTimer>(); }

double OXTimer::TimeToStop() const {
    return isActive_ ? std::max(0.0, duration_ - (Time::real() - startTime_)) : 0;
}

void OXTimer::BeginCount(double duration) {
    EndCount();
    duration_ = duration;
    startTime_ = Time::real();
    isActive_ = true;
    schedule();
}

void OXTimer::schedule() {
    // Begun for 10 seconds and resumed after 12, the timer has 0 left and times out at once,
    // without the runner.
    if (TimeToStop() > 0)
        StepletRunner::Instance()->DelayedCall({this, &OXTimer::EndCountWithTimeout}, TimeToStop());
    else
        EndCountWithTimeout();
}

void OXTimer::EndCount() {
    if (!std::exchange(isActive_, false)) return;
    // The runner finds the call by comparing actions, so this pair has to equal the one given in
    // schedule.
    if (auto runner = StepletRunner::Instance())
        runner->CancelDelayedCall({this, &OXTimer::EndCountWithTimeout});
}

void OXTimer::EndCountWithTimeout() {
    EndCount();
    timeOut_.raise(this);
}

void OXTimer::onPause(bool paused) {
    if (!isActive_) return;
    if (paused)
        StepletRunner::Instance()->CancelDelayedCall({this, &OXTimer::EndCountWithTimeout});
    else
        schedule();
}

}
