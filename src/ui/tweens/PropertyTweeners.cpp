/*
 * Reads and writes the property that each kind of tweener moves. UITweener works out a factor for
 * every step, and PropertyTweener's onUpdate mixes `from` and `to` by it and hands the result to
 * setValue. value() is the way back: begin() uses it to make the present state the start.
 * TweenTransform has no single value and overrides onUpdate to move a whole pose.
 */
#include "ui/tweens/PropertyTweeners.h"

#include "engine/base/Maths.h"
#include "engine/device/AudioSource.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tinted.h"

namespace game {

namespace {

template<class T> void describeEnds(Describe<T>& d) {
    d.template base<UITweener>();
    d.field("from", &T::from);
    d.field("to", &T::to);
}

}

DESCRIBE(TweenAlpha) { describeEnds(d); }
DESCRIBE(TweenPosition) {
    describeEnds(d);
    d.field("worldSpace", &TweenPosition::worldSpace);
}
DESCRIBE(TweenScale) { describeEnds(d); }
DESCRIBE(TweenRotation) { describeEnds(d); }
DESCRIBE(TweenTransform) {
    describeEnds(d);
    d.field("parentWhenFinished", &TweenTransform::parentWhenFinished);
}
DESCRIBE(TweenVolume) { describeEnds(d); }
DESCRIBE(TweenOrthoSize) { describeEnds(d); }
DESCRIBE(TweenFOV) { describeEnds(d); }

float TweenAlpha::value() const {
    auto target = node()->get<Tinted>();
    // Without a Tinted, 1 counts as the present alpha, and setValue then does nothing.
    return target ? target->tint().a : 1;
}

void TweenAlpha::setValue(const float& alpha) {
    auto target = node()->get<Tinted>();
    if (!target) return;
    // The tint is read anew each time, so the colour may change during the tween; only its alpha
    // is replaced.
    Colour tint = target->tint();
    tint.a = alpha;
    target->setTint(tint);
}

Vec3 TweenPosition::value() const { return worldSpace ? node()->position() : node()->localPosition(); }

void TweenPosition::setValue(const Vec3& place) {
    if (worldSpace)
        node()->setPosition(place);
    else
        node()->setLocalPosition(place);
}

void TweenTransform::onUpdate(float factor, bool isFinished) {
    if (!to) return;
    // Kept from the first step on, since the node's own pose changes with each step. begin()
    // clears it.
    if (!start_) start_ = poseOf(*node());
    // `from` and `to` are read at every step, so the tween follows them if they move.
    Pose begin = from ? poseOf(*from) : *start_, end = poseOf(*to);
    node()->setPosition(lerp(begin.position, end.position, factor));
    node()->setRotation(slerp(begin.rotation, end.rotation, factor));
    node()->setLocalScale(lerp(begin.scale, end.scale, factor));
    // Only a tween of style Once reports a finish, so a looping one never changes the parent.
    if (isFinished && parentWhenFinished) node()->setParent(to);
}

float TweenVolume::value() const {
    auto source = node()->get<AudioSource>();
    return source ? source->volume : 0;
}

void TweenVolume::setValue(const float& volume) {
    constexpr float inaudible = 0.01f;
    auto source = node()->get<AudioSource>();
    if (!source) return;
    source->volume = volume;
    // The limit itself counts as silent: at 0.01 the source is off, at 0.02 it is on again.
    source->setEnabled(volume > inaudible);
}

float TweenOrthoSize::value() const {
    auto camera = node()->get<Camera>();
    return camera ? camera->size : 1;
}

void TweenOrthoSize::setValue(const float& size) {
    if (auto camera = node()->get<Camera>()) camera->size = size;
}

float TweenFOV::value() const {
    auto camera = node()->get<Camera>();
    return camera ? camera->fieldOfView : 45;
}

void TweenFOV::setValue(const float& degrees) {
    if (auto camera = node()->get<Camera>()) camera->fieldOfView = degrees;
}

}
