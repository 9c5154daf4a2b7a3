/*
 * Takes a new target at any time and moves the time scale towards it each frame along a curve.
 */
#include "core/spare/TimeScaleManagerMB.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TimeScaleManagerMB) {
    d.base<Scriptlet>();
    d.field("_fadingDuration", &TimeScaleManagerMB::fadingDuration_);
    d.field("_fading", &TimeScaleManagerMB::fading_);
    d.field("_approximation", &TimeScaleManagerMB::approximation_);
}

double TimeScaleManagerMB::timeScale() const { return Time::scale(); }

void TimeScaleManagerMB::setTargetTimeScale(float target) {
    // Compared with the last target, not the current scale, so repeating a target doesn't restart
    // its fade.
    if (std::abs(target_ - target) > approximation_) {
        target_ = target;
        isFading_ = true;
        startTime_ = Time::unscaled();
        // Starting from the present scale lets a new target interrupt a fade without a jump.
        startScale_ = Time::scale();
    }
    onTargetTimeScaleChangeEvent.raise();
}

void TimeScaleManagerMB::onFrame() {
    if (!isFading_) return;
    double time = Time::unscaled() - startTime_;
    // A duration of 0 ends the fade here, before anything is divided by it.
    isFading_ = time < fadingDuration_;
    Time::setScale(isFading_ ? startScale_ + fading_(float(time / fadingDuration_)) * (target_ - startScale_)
                             : target_);
}

}
