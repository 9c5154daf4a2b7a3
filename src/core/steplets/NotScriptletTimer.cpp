#include "core/steplets/NotScriptletTimer.h"

#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Maths.h"

namespace game {

NotScriptletTimer::~NotScriptletTimer() { ticks_.stop(); }

double NotScriptletTimer::TimeToStop() const {
    return isActive_ ? duration_ + startTime_ - TimeUtils::GetUnixTimeStamp() : 0;
}

void NotScriptletTimer::BeginCount(double duration) {
    resumeCount(TimeUtils::GetUnixTimeStamp(), int(roundEven(std::max(duration, 1.0))));
}

void NotScriptletTimer::resumeCount(int startTime, int duration) {
    EndCount();
    startTime_ = startTime;
    duration_ = duration;
    isActive_ = duration > 0;
    auto runner = StepletRunner::ImmortalInstance();
    if (isActive_ && runner) ticks_ = runner->RunSteplet(tick(weak_from_this()));
}

Steplet NotScriptletTimer::tick(std::weak_ptr<NotScriptletTimer> timer) {
    for (;;) {
        co_yield RealSeconds{1};
        auto self = timer.lock();
        if (!self) co_return;
        if (self->TimeToStop() > 0) continue;
        self->EndCountWithTimeout();
        co_return;
    }
}

void NotScriptletTimer::EndCount() {
    isActive_ = false;
    std::exchange(ticks_, {}).stop();
}

void NotScriptletTimer::EndCountWithTimeout() {
    EndCount();
    timeOut_.raise(this);
}

}
