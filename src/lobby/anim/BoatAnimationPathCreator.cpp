/*
 * Adds a lean to the movement of the base class. After each move it compares the step with the one
 * before, and turns `slopeBody` by the mean of the latest sideways changes. init() empties that
 * story whenever an animation starts or is stopped, so an old turn doesn't tilt a new run.
 */
#include "lobby/anim/BoatAnimationPathCreator.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BoatAnimationPathCreator) {
    d.base<AnimationPathCreator>();
    d.field("slopeBody", &BoatAnimationPathCreator::slopeBody);
    d.field("slopeCoeff", &BoatAnimationPathCreator::slopeCoeff);
    d.field("slopeSmoothness", &BoatAnimationPathCreator::slopeSmoothness);
}

void BoatAnimationPathCreator::init() {
    AnimationPathCreator::init();
    prevPosition_ = tweenObject->position().xy();
    prevStep_ = {};
    slopeStory_.clear();
    slopeSum_ = 0;
}

// A frame without time shows no turn.
void BoatAnimationPathCreator::tween() {
    AnimationPathCreator::tween();
    if (Time::delta() <= 0) return;
    Vec2 step = tweenObject->position().xy() - prevPosition_;
    prevPosition_ = tweenObject->position().xy();
    // More than one unit in a frame is taken for a jump to another part of the way. It gives no
    // sample, and the next step has nothing to be compared with.
    bool beginsAnew = step.length() > 1;
    if (beginsAnew) return void(prevStep_ = {});
    if (prevStep_ != Vec2()) slopeObject(step);
    prevStep_ = step;
}

void BoatAnimationPathCreator::slopeObject(Vec2 step) {
    // The previous direction, a quarter turn to the right and one unit long. After (0, 0.1), a
    // step of (0.02, 0.1) changes by 0.02 to the right; over 0.02 seconds and with a coefficient
    // of 1, the sample is 1 degree.
    Vec2 sideways = Vec2(prevStep_.y, -prevStep_.x) / prevStep_.length();
    float sample = slopeCoeff * dot(step - prevStep_, sideways) / float(Time::delta());
    slopeStory_.push_back(sample);
    slopeSum_ += sample;
    // Keeps the sum equal to what is in the story. `slopeSmoothness` must be at least 1, or
    // nothing would be left to divide by below.
    if (int(slopeStory_.size()) > slopeSmoothness) {
        slopeSum_ -= slopeStory_.front();
        slopeStory_.pop_front();
    }
    slopeBody->setLocalEuler({0, 0, -slopeSum_ / float(slopeStory_.size())});
}

}
