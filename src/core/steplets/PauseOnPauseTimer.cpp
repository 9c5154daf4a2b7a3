#include "core/steplets/PauseOnPauseTimer.h"

#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(PauseOnPauseTimer) { d.base<Scriptlet>(); }

Ref<PauseOnPauseTimer> PauseOnPauseTimer::CreateTimer() {
    return SceneNode::create("oxTimer")->add<PauseOnPauseTimer>();
}

void PauseOnPauseTimer::onCreate() { timer_->TimeOutEvent().add({this, &PauseOnPauseTimer::onTimeOut}); }

double PauseOnPauseTimer::TimeToStop() const {
    if (!isActive_) return 0;
    double now = pausedSince_.value_or(Time::real());
    return std::max(0.0, pausedTime_ + duration_ - (now - startTime_));
}

void PauseOnPauseTimer::BeginCount(double duration) {
    EndCount();
    pausedTime_ = 0;
    pausedSince_.reset();
    duration_ = duration;
    startTime_ = Time::real();
    isActive_ = true;
    timer_->BeginCount(duration);
}

void PauseOnPauseTimer::setPaused(bool paused) {
    if (!isActive_ || paused == pausedSince_.has_value()) return;
    if (paused) {
        pausedSince_ = Time::real();
        timer_->EndCount();
    } else {
        pausedTime_ += Time::real() - *pausedSince_;
        pausedSince_.reset();
        timer_->BeginCount(TimeToStop());
    }
}

void PauseOnPauseTimer::EndCount() {
    isActive_ = false;
    timer_->EndCount();
}

void PauseOnPauseTimer::EndCountWithTimeout() {
    if (isActive_) timer_->EndCountWithTimeout();
}

void PauseOnPauseTimer::onTimeOut() {
    isActive_ = false;
    timeOut_.raise(this);
}

}
