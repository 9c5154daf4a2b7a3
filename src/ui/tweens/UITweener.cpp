/*
 * Drives a factor between 0 and 1 over time and gives it, shaped by method and curve, to onUpdate
 * of the derived kind. step() is the centre: frames, the start and play() call it, and it waits
 * for the delay, moves the factor and applies the style. A Once tween ends by disabling itself,
 * and onDisable raises the finished event, so a normal end and an early switch-off take the same
 * path.
 */
#include "ui/tweens/UITweener.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE_ENUM(UITweener::Method, Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut);
DESCRIBE_ENUM(UITweener::Style, Once, Loop, PingPong);

DESCRIBE(UITweener) {
    d.base<Scriptlet>();
    d.field("method", &UITweener::method);
    d.field("style", &UITweener::style);
    d.field("animationCurve", &UITweener::animationCurve);
    d.field("ignoreTimeScale", &UITweener::ignoreTimeScale);
    d.field("delay", &UITweener::delay);
    d.field("duration", &UITweener::duration);
    d.field("tweenGroup", &UITweener::tweenGroup);
    d.call("PlayForward", &UITweener::playForward);
    d.call("PlayReverse", &UITweener::playReverse);
}

namespace {

// Four parabolas, each later one shallower, that end at about 1. For v = 0.5 the second applies:
// 7.5625 * 0.0021 + 0.75, about 0.766.
float bounce(float v) {
    if (v < 0.363636f) return 7.5685f * v * v;
    auto arc = [v](float middle, float height) { return 7.5625f * (v - middle) * (v - middle) + height; };
    if (v < 0.727272f) return arc(0.545454f, 0.75f);
    if (v < 0.90909f) return arc(0.818181f, 0.9375f);
    return arc(0.9545454f, 0.984375f);
}

float eased(UITweener::Method method, float v) {
    switch (method) {
    case UITweener::Method::EaseIn:
        return 1 - std::sin(pi / 2 * (1 - v));
    case UITweener::Method::EaseOut:
        return std::sin(pi / 2 * v);
    case UITweener::Method::EaseInOut:
        return v - std::sin(2 * pi * v) / (2 * pi);
    case UITweener::Method::BounceIn:
        return bounce(v);
    // The same bounces mirrored, so they come near the start: v = 0.5 gives about 0.234.
    case UITweener::Method::BounceOut:
        return 1 - bounce(1 - v);
    case UITweener::Method::Linear:
        break;
    }
    return v;
}

}

void UITweener::begin(float duration) {
    isStarted_ = false;
    this->duration = duration;
    factor_ = 0;
    isForward_ = true;
    setStartToCurrentValue();
    // A tweener that is used again loses its style and curve here, but keeps its method, delay and
    // clock.
    style = Style::Once;
    animationCurve = Curve::linear(0, 0, 1, 1);
    setEnabled(true);
}

// The factor stays as it is: reversed at 0.4, the tween needs 0.4 of its duration to get back.
void UITweener::play(bool forward) {
    isForward_ = forward;
    setEnabled(true);
    step();
}

void UITweener::toggle() {
    // Forwards only from the very start; from anywhere else it goes back.
    isForward_ = factor_ <= 0;
    setEnabled(true);
}

void UITweener::resetToBeginning() {
    isStarted_ = false;
    float start = isForward_ ? 0 : 1;
    if (factor_ == start) return;
    factor_ = start;
    sample(false);
}

void UITweener::forcedFinish() {
    factor_ = isForward_ ? 1 : 0;
    if (style == Style::Once) {
        sample(true);
        // This leads to onDisable, which tells the listeners.
        setEnabled(false);
    } else {
        step();
    }
}

void UITweener::onEnable() { isStarted_ = false; }

void UITweener::onDisable() {
    isStarted_ = false;
    finish();
}

void UITweener::finish() {
    // The list is emptied before the calls, so an action added by one of them waits for the next
    // end.
    for (auto& action : std::exchange(oneShots_, {})) guarded([&] { action(); });
    onFinished.raise();
}

void UITweener::step() {
    if (!isActive()) return;
    double now = ignoreTimeScale ? Time::unscaled() : Time::now();
    // The delay counts from the first step after a start, not from the moment of enabling.
    if (!std::exchange(isStarted_, true)) startTime_ = now + delay;
    if (now < startTime_) return;
    // The lower limit avoids a division by zero. A frame of 0.03 s in a duration of 0.3 s moves
    // the factor by 0.1.
    float way = float(ignoreTimeScale ? Time::unscaledDelta() : Time::delta()) / std::max(duration, 0.001f);
    factor_ += isForward_ ? way : -way;
    if (style == Style::Once) {
        // A factor of exactly 1 is still on the way; the step after it finishes. With a duration
        // of 0 the first step past the delay does.
        if (duration > 0 && factor_ >= 0 && factor_ <= 1) return sample(false);
        factor_ = isForward_ ? 1 : 0;
        sample(true);
        return setEnabled(false); // tells that it has finished
    }
    if (style == Style::Loop) {
        // Wraps in both directions: 1.2 becomes 0.2, and -0.2 becomes 0.8.
        factor_ -= std::floor(factor_);
    } else if (factor_ > 1 || factor_ < 0) {
        // What goes past an end is reflected: 1.25 becomes 0.75 going back, -0.25 becomes 0.25
        // going forwards.
        float beyond = factor_ > 1 ? factor_ - std::floor(factor_) : -factor_ - std::floor(-factor_);
        factor_ = factor_ > 1 ? 1 - beyond : beyond;
        isForward_ = !isForward_;
    }
    sample(false);
}

void UITweener::sample(bool isFinished) {
    // Only the input of the easing is clamped. A curve that leaves 0 to 1 carries the property
    // past its ends.
    onUpdate(animationCurve(eased(method, std::clamp(factor_, 0.f, 1.f))), isFinished);
}

}
