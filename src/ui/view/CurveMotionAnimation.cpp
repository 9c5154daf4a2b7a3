/*
 * Builds a path from the node's place through the waypoints and runs two tweens over it, one for
 * the place and one for the size. The base class drives it through start and stop, and the end of
 * the flight calls stopAnimation. What start notes about the moved node is what
 * resetCurveAnimation later puts back.
 */
#include "ui/view/CurveMotionAnimation.h"

#include "engine/device/Screen.h"
#include "engine/motion/BezierPath.h"

namespace game {

DESCRIBE(CurveMotionAnimation) {
    using T = CurveMotionAnimation;
    d.base<AbstractAnimatableBehaviour>();
    d.field("movableSceneNode", &T::movableSceneNode);
    d.field("_parentTransform", &T::parentTransform);
    d.field("finishLocation", &T::finishLocation);
    d.field("transforms", &T::transforms);
    d.field("deactivateTransforms", &T::deactivateTransforms);
    d.field("reversePath", &T::reversePath);
    d.field("tweenTime", &T::tweenTime);
    d.field("ignoreTimeScale", &T::ignoreTimeScale);
    d.field("curve", &T::curve);
    d.field("endScale", &T::endScale);
    d.field("orientToPath", &T::orientToPath);
}

Ref<SceneNode> CurveMotionAnimation::moved() const {
    return movableSceneNode ? movableSceneNode : Ref<SceneNode>(node());
}
Vec3 CurveMotionAnimation::startPosition() const { return node()->position(); }
// Needs at least one waypoint; start makes sure of that before it asks.
Vec3 CurveMotionAnimation::endPosition() const { return waypoints().back()->position(); }

// The children of parentTransform replace the list in `transforms`, and only then is
// finishLocation added behind them. Empty entries are dropped, so the result may be empty.
std::vector<Ref<SceneNode>> CurveMotionAnimation::waypoints() const {
    auto all = transforms;
    if (parentTransform) {
        all.clear();
        for (SceneNode* child : parentTransform->children()) all.push_back(child);
        if (finishLocation) all.push_back(finishLocation);
    }
    std::erase(all, nullptr);
    return all;
}

// The callback is handed over first, so that it is already known when the animation starts.
void CurveMotionAnimation::startCurveAnimation(Action<> callback) {
    addAnimationCallback(std::move(callback));
    startAnimation();
}

// Without waypoints it returns false before anything has been noted or moved.
bool CurveMotionAnimation::start(const std::string&) {
    auto waypoints = this->waypoints();
    if (waypoints.empty()) return false;
    auto moved = this->moved();
    homePosition_ = moved->position();
    homeScale_ = moved->localScale();
    homeRotation_ = moved->localRotation();
    hasFlown_ = true;

    // The way is drawn for a window of 4 : 3 and grows with it; where it begins and ends it meets something.
    float widening = Screen::size().x / Screen::size().y / (4 / 3.f);
    // The path begins at this scriptlet's node, even if movableSceneNode is the one that flies.
    std::vector<Vec3> points{startPosition()};
    for (auto& waypoint : waypoints) {
        // The last waypoint is asked for through endPosition, so that a subclass can put the end
        // elsewhere.
        Vec3 point = waypoint == waypoints.back() ? endPosition() : waypoint->position();
        // In a 16 : 9 window widening is 1.78 / 1.33 = 1.33, so an x of 3 becomes 4. Only
        // finishLocation is exempt; without it the last point is widened too.
        points.push_back(waypoint == finishLocation ? point : Vec3(point.x * widening, point.y, point.z));
    }
    // The start keeps its place: s, a, b, c becomes s, c, b, a.
    if (reversePath) std::reverse(points.begin() + 1, points.end());
    points.insert(points.begin(), points.front()); // the ends only bend the curve
    // From s, a, b the path has now become s, s, a, b, b.
    points.push_back(points.back());
    // The places have been read by now. resetCurveAnimation doesn't show these nodes again.
    if (deactivateTransforms)
        for (auto& waypoint : waypoints)
            if (waypoint != finishLocation) waypoint->setActive(false);

    growth_ = Tween::scale(moved, endScale, double(tweenTime)).ease(curve); // first: the flight ends both
    flight_ = Tween::bezier(moved, BezierPath::through(points), double(tweenTime)).ease(curve);
    if (orientToPath) flight_.turnAlong();
    if (ignoreTimeScale) flight_.realTime(), growth_.realTime();
    flight_.onComplete({this, [this] { stopAnimation(); }});
    return true;
}

void CurveMotionAnimation::stop() {
    flight_.cancel();
    growth_.cancel();
}

void CurveMotionAnimation::resetCurveAnimation() {
    stop();
    isRunning_ = false;
    // Before the first flight the home values are mere defaults and would throw the node to the
    // origin.
    if (!hasFlown_) return;
    moved()->setPosition(homePosition_);
    moved()->setLocalScale(homeScale_);
    moved()->setLocalRotation(homeRotation_);
}

}
