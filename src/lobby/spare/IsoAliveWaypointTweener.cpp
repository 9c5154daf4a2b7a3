/*
 * Moves a figure from point to point with tweens that start one another. go picks the target and
 * either turns the body during the walk or lets a turn finish first; walkTo raises goingTo_ at its
 * end and calls go again. Past the last point the figure waves. The node itself moves, while only
 * rotateableBody turns.
 */
#include "lobby/spare/IsoAliveWaypointTweener.h"

#include "engine/base/Maths.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

namespace {

constexpr const char* walking = "walk";

}

DESCRIBE(IsoAliveWaypointTweener) {
    using Walker = IsoAliveWaypointTweener;
    d.base<Scriptlet>();
    d.field("rotateableBody", &Walker::rotateableBody);
    d.field("animator", &Walker::animator);
    d.field("points", &Walker::points);
    d.field("baseSpeed", &Walker::baseSpeed);
    d.field("turnDuration", &Walker::turnDuration);
    d.field("rotationDelta", &Walker::rotationDelta);
    d.field("maxNonAnimatigRotationAngle", &Walker::maxNonAnimatigRotationAngle);
    d.field("turnLeftClipName", &Walker::turnLeftClipName);
    d.field("turnRightClipName", &Walker::turnRightClipName);
    d.call("NextPoint", &Walker::nextPoint);
}

void IsoAliveWaypointTweener::onStart() {
    animator->setTrigger("cancel");
    animator->setBool(walking, true);
    go();
}

void IsoAliveWaypointTweener::nextPoint() {
    // Past the last point nothing starts here, not even the wave.
    if (++goingTo_ < points.size()) go();
}

float IsoAliveWaypointTweener::headingTo(Vec3 place) const {
    Vec3 way = place - node()->position();
    // With a rotationDelta of 45, a way along x gives 45 and one along z gives -45.
    return rotationDelta - toDegrees(std::atan2(way.z, way.x));
}

float IsoAliveWaypointTweener::missingTurn(float heading) const {
    return deltaAngle(rotateableBody->localEuler().y, heading);
}

void IsoAliveWaypointTweener::go() {
    if (goingTo_ >= points.size()) return wave();
    Vec3 place = points[goingTo_]->position();
    float heading = headingTo(place);
    // The limit itself counts as a great turn. The walk then waits until the turn is done.
    if (std::abs(missingTurn(heading)) >= maxNonAnimatigRotationAngle) {
        startSteplet(turn(heading, {this, [this, place] { walkTo(place); }}));
        return;
    }
    // Turn and walk start together, so no callback is needed. With the defaults the turn takes 3 /
    // 4 = 0.75 seconds, as long as one unit of the way.
    turnTo(heading, turnDuration / baseSpeed, {});
    walkTo(place);
}

void IsoAliveWaypointTweener::walkTo(Vec3 place) {
    animator->setBool(walking, true);
    // The time grows with the distance: 8 units take 6 seconds with the defaults.
    Tween::move(node(), place, turnDuration / baseSpeed * (place - node()->position()).length())
        .onComplete({this, [this] {
                         goingTo_++;
                         go();
                     }});
}

void IsoAliveWaypointTweener::turnTo(float heading, double seconds, Action<> done) {
    float from = rotateableBody->localEuler().y;
    // Runs over the missing angle rather than between two headings: from 350 with 20 missing the
    // body goes on to 370 and doesn't swing back to 10.
    Tween::value(rotateableBody, 0, missingTurn(heading), seconds,
                 {this,
                  [this, from](float turned) {
                      rotateableBody->setLocalEuler({0, from + turned, 0});
                  }})
        .onComplete(std::move(done));
}

Steplet IsoAliveWaypointTweener::turn(float heading, Action<> done) {
    // Brings an angle into 0 to 360 before the comparison: -45 becomes 315.
    auto positive = [](float angle) { return std::fmod(angle + 1080, 360.f); };
    animator->setTrigger(positive(rotateableBody->localEuler().y) < positive(heading) ? "turn_right"
                                                                                      : "turn_left");
    while (true) {
        auto clips = animator->clips();
        // The clip starts some time after its trigger, and its length is known only then, so each
        // step looks again. The two names must match the animator's clips, or the walk never goes
        // on. A clip of 2 seconds gives a turn of 1.5.
        if (!clips.empty() && (clips[0]->name == turnLeftClipName || clips[0]->name == turnRightClipName))
            co_return turnTo(heading, clips[0]->length * 0.75, std::move(done));
        co_yield nullptr;
    }
}

void IsoAliveWaypointTweener::wave() {
    animator->setBool(walking, false);
    animator->setTrigger("cancel");
    animator->setTrigger("wave");
}

}
