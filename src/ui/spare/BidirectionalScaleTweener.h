// Lets its node grow and shrink. `switchType` says what happens when it has to turn on the way.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"

namespace game {

class BidirectionalScaleTweener : public Scriptlet {
public:
    enum class SwitchType {
        NON_STOP,       // it turns once it has arrived
        STOP_AND_SCALE, // it turns at once, and takes as long back as it took to get here
        STOP_AND_GLUE,  // the same, with the part of the curve that is left
    };

    float duration = 0.3f; // seconds
    Vec3 forwardFrom{0, 0, 1}, forwardTo{1, 1, 1}, backwardFrom{1, 1, 1}, backwardTo{0, 0, 1};
    Curve animCurveForward = Curve::linear(0, 0, 1, 1), animCurveBackward = Curve::linear(0, 0, 1, 1);
    SwitchType switchType = SwitchType::NON_STOP;

    void playForward() { play(TweenState::FORWARD); }
    void playBackward() { play(TweenState::BACKWARD); }

    static void describe(Describe<BidirectionalScaleTweener>&);

private:
    enum class TweenState { NONE, FORWARD, BACKWARD };
    void play(TweenState direction);
    void go(TweenState direction, double seconds, Curve curve);
    void onComplete();
    const Curve& curveOf(TweenState direction) const {
        return direction == TweenState::FORWARD ? animCurveForward : animCurveBackward;
    }

    TweenState current_ = TweenState::NONE, next_ = TweenState::NONE;
    Tween tween_;
};

}
