/*
 * Scales its node with one tween at a time, each direction having its own end points and curve.
 * play picks the beginning: from the direction's start if the node is idle or already going that
 * way, else by queueing the turn or by taking it at once. go replaces the running tween, and its
 * completion either leaves the node idle or starts the queued direction.
 */
#include "ui/spare/BidirectionalScaleTweener.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE_ENUM(BidirectionalScaleTweener::SwitchType, NON_STOP, STOP_AND_SCALE, STOP_AND_GLUE);
DESCRIBE(BidirectionalScaleTweener) {
    using T = BidirectionalScaleTweener;
    d.base<Scriptlet>();
    d.field("duration", &T::duration);
    d.field("forwardFrom", &T::forwardFrom);
    d.field("forwardTo", &T::forwardTo);
    d.field("backwardFrom", &T::backwardFrom);
    d.field("backwardTo", &T::backwardTo);
    d.field("animCurveForward", &T::animCurveForward);
    d.field("animCurveBackward", &T::animCurveBackward);
    d.field("switchType", &T::switchType);
    d.call("PlayForward", &T::playForward);
    d.call("PlayBackward", &T::playBackward);
}

namespace {

// The last part of a curve, from 0 to where the whole one ends.
Curve tail(const Curve& whole, float part) {
    if (part >= 1) return whole;
    // The cut lies at 1 - part, and `first` is the height of the curve there, which has to become
    // 0.
    float from = 1 - part, first = whole(from);
    std::vector<Curve::Key> keys{{0, 0}};
    for (auto& key : whole.keys()) {
        float time = (key.time - from) / part;
        // Keys up to the cut are dropped. The shift by `first` fades out towards time 1, so the
        // end keeps its value: with part 0.75 and `first` 0.25 a key {0.5, 0.8} becomes {0.33,
        // 0.63}.
        if (time > 0) keys.push_back({time, key.value - (1 - time) * first});
    }
    return Curve(keys);
}

}

void BidirectionalScaleTweener::play(TweenState direction) {
    if (current_ == TweenState::NONE || current_ == direction) {
        node()->setLocalScale(direction == TweenState::FORWARD ? forwardFrom : backwardFrom);
        return go(direction, double(duration), curveOf(direction));
    }
    if (switchType == SwitchType::NON_STOP) {
        // onComplete picks this up and runs it for the full duration.
        next_ = direction;
        return;
    }
    // Read before go cancels the tween. Turning 0.1 s into a tween of 0.3 s gives the way back 0.1
    // s and, if glued, the last third of its curve.
    double way = tween_.elapsed();
    bool isGlued = switchType == SwitchType::STOP_AND_GLUE;
    go(direction, way, isGlued ? tail(curveOf(direction), float(way) / duration) : curveOf(direction));
}

// Sets no start scale: only play does that, so a turn goes on from the size that the node has.
void BidirectionalScaleTweener::go(TweenState direction, double seconds, Curve curve) {
    tween_.cancel();
    current_ = direction;
    tween_ = Tween::scale(node(), direction == TweenState::FORWARD ? forwardTo : backwardTo, seconds);
    tween_.ease(std::move(curve)).onComplete({this, &BidirectionalScaleTweener::onComplete});
}

void BidirectionalScaleTweener::onComplete() {
    current_ = TweenState::NONE;
    // Emptied before go, so that a queued direction runs only once.
    auto next = std::exchange(next_, TweenState::NONE);
    if (next != TweenState::NONE) go(next, double(duration), curveOf(next));
}

}
