/*
 * Sends a node along a curved path around a centre and tells the caller how long the flight lasts.
 * The angle of the turn sets both the bulge of the path and its duration, so far and near blocks
 * arrive at different times.
 */
#include "level/params/ShuffleAnimationController.h"

#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(ShuffleAnimationController) {
    d.base<Assetlet>();
    d.field("animCurve", &ShuffleAnimationController::animCurve);
    d.field("cp_k", &ShuffleAnimationController::cp_k);
    d.field("shortest", &ShuffleAnimationController::shortest);
    d.field("t_k", &ShuffleAnimationController::t_k);
}

double ShuffleAnimationController::applyShuffleRotateAnimation(const Ref<SceneNode>& target, Vec2 destination,
                                                               Vec2 centre) const {
    Vec2 start = target->position().xy(), from = start - centre, to = destination - centre;
    float turn = toDegrees(std::atan2(to.y, to.x) - std::atan2(from.y, from.x));
    // Keeps the turn above 0 and up to 360, so that the way is counter-clockwise: from 170 to -170
    // degrees gives -340, hence 20. An unchanged angle gives a full circle.
    if (turn <= 0) turn += 360;
    auto aside = [&](Vec2 arm) { // a quarter turn further
        // The lower bound avoids a division by zero for a block that lies on the centre. Otherwise
        // the length cancels out, and a turn of 90 swings out by 0.004 * 90 = 0.36.
        float length = std::max(arm.length(), 0.001f);
        return Vec2(-arm.y, arm.x) * (cp_k * turn / length);
    };
    BezierPath path;
    path.add(start, start + aside(from), destination - aside(to), destination);
    // With the defaults a quarter turn takes 0.35 + 90 * 0.0015 = 0.485 seconds.
    double seconds = double(shortest + turn * t_k);
    Tween::bezier(target, path, seconds).ease(animCurve);
    return seconds;
}

}
