/*
 * Counts down by comparing the clock with a stored start, so a late tick loses no time. Beginning
 * or resuming a count first ends the one before, and a routine on the immortal runner then looks
 * once a second whether time is up.
 */
#include "core/steplets/NotScriptletTimer.h"

#include "core/steplets/StepletRunner.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Maths.h"

namespace game {

std::shared_ptr<NotScriptletTimer> NotScriptletTimer::create() {
    return std::shared_ptr<NotScriptletTimer>(new NotScriptletTimer);
}

NotScriptletTimer::~NotScriptletTimer() { ticks_.stop(); }

double NotScriptletTimer::timeToStop() const {
    return isActive_ ? duration_ + startTime_ - TimeUtils::getUnixTimeStamp() : 0;
}

void NotScriptletTimer::beginCount(double duration) {
    resumeCount(TimeUtils::getUnixTimeStamp(), int(roundEven(std::max(duration, 1.0))));
}

void NotScriptletTimer::resumeCount(int64_t startTime, int duration) {
    endCount();
    startTime_ = startTime;
    duration_ = duration;
    isActive_ = duration > 0;
    auto runner = StepletRunner::immortalInstance();
    // A duration of 0 or less starts no routine, so it brings no time-out.
    if (isActive_ && runner) ticks_ = runner->runSteplet(tick(weak_from_this()));
}

Steplet NotScriptletTimer::tick(std::weak_ptr<NotScriptletTimer> timer) {
    for (;;) {
        co_yield RealSeconds{1};
        // Only a weak pointer is held during the wait, so the routine doesn't keep alive a timer
        // that nobody else holds.
        auto self = timer.lock();
        if (!self) co_return;
        StoredMoment::correct(self->startTime_, TimeUtils::getUnixTimeStamp()); // the clock was set back
        // Begun at 1000 for 5 seconds, the count is over at 1005, when 5 + 1000 - 1005 is 0.
        if (self->timeToStop() > 0) continue;
        self->endCountWithTimeout();
        co_return;
    }
}

void NotScriptletTimer::endCount() {
    isActive_ = false;
    std::exchange(ticks_, {}).stop();
}

void NotScriptletTimer::endCountWithTimeout() {
    endCount();
    // Raised last, so a listener can begin a new count that isn't ended again afterwards.
    timeOut_.raise(this);
}

}
