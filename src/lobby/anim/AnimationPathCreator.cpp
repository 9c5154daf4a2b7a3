/*
 * Builds a Bezier path from the points of a named variant and moves `tweenObject` along it.
 * playAnimation() chooses the variant and fills the path, and init() sets the clock and the first
 * point; from then on each frame goes through tween() until stop(). `variant_` points into
 * `pathVariants`, so that list must not change while an animation runs.
 */
#include "lobby/anim/AnimationPathCreator.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AnimationPathVector) {
    d.field("PointObject", &AnimationPathVector::pointObject);
    d.field("BezierCpk1", &AnimationPathVector::bezierCpk1);
    d.field("BezierCpk2", &AnimationPathVector::bezierCpk2);
}
DESCRIBE(AnimationPathVariant) {
    d.field("pathName", &AnimationPathVariant::pathName);
    d.field("animationTime", &AnimationPathVariant::animationTime);
    d.field("mainAnimationCurve", &AnimationPathVariant::mainAnimationCurve);
    d.field("pathVectors", &AnimationPathVariant::pathVectors);
}
DESCRIBE(AnimationPathCreator) {
    d.base<Scriptlet>();
    d.field("tweenObject", &AnimationPathCreator::tweenObject);
    d.field("rotationBody", &AnimationPathCreator::rotationBody);
    d.field("flatness", &AnimationPathCreator::flatness);
    d.field("pathVariants", &AnimationPathCreator::pathVariants);
}

void AnimationPathCreator::playAnimation(const std::string& name) {
    auto variant = std::ranges::find(pathVariants, name, &AnimationPathVariant::pathName);
    // Left before anything is touched, so a running animation goes on. init() needs a variant with
    // at least one point.
    if (variant == pathVariants.end() || variant->pathVectors.empty()) return;
    variant_ = &*variant;
    path_ = {};
    // Each point is joined to the next, so four points give three segments and the controls of the
    // last are unused. A single point gives none, and tween() then leaves the node where it is.
    for (size_t i = 0; i + 1 < variant->pathVectors.size(); ++i) {
        auto& [point, leaving, reaching] = variant->pathVectors[i];
        path_.add(point, leaving, reaching, variant->pathVectors[i + 1].pointObject);
    }
    init();
    isTween_ = true;
}

void AnimationPathCreator::init() {
    startTime_ = Time::now();
    prevPoint_ = variant_->pathVectors[0].pointObject.xy();
}

void AnimationPathCreator::stop() {
    if (!std::exchange(isTween_, false)) return;
    // Called for the first point, which it puts into `prevPoint_`; being virtual, it also resets
    // what a derived class keeps.
    init();
    tweenObject->setPosition(Vec3(prevPoint_, tweenObject->position().z));
}

void AnimationPathCreator::onFrame() {
    if (isTween_) tween();
}

void AnimationPathCreator::tween() {
    // With an animationTime of 10 and the linear curve, 4 seconds give a share of 0.4. Time isn't
    // wrapped here, so a repeated run has to come from the curve.
    float share = variant_->mainAnimationCurve(float(Time::now() - startTime_) / variant_->animationTime);
    if (share > 1 || path_.segments() == 0) return;
    tweenObject->setPosition(Vec3(path_.point(share).xy(), tweenObject->position().z));
    rotateObject();
}

// The pictures look up. They lie flat on the water, so they are turned as they would be seen from above.
void AnimationPathCreator::rotateObject() {
    Vec2 way = tweenObject->position().xy() - prevPoint_;
    // So short a way gives no steady direction. `prevPoint_` stays as it was, so slow steps add up
    // until they exceed about 0.003 units.
    if (way.lengthSquared() <= 0.00001f) return;
    prevPoint_ = tweenObject->position().xy();
    if (!rotationBody) return;
    // Dividing by the flatness undoes the slanted view: with 0.58, a way of (1, 0.58) counts as 45
    // degrees, and the body is turned to -45.
    float degrees = toDegrees(std::atan2(way.y / flatness, way.x));
    rotationBody->setLocalEuler({0, 0, degrees - 90});
}

}
