#include "lobby/anim/Bird.h"

#include "engine/base/Random.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(Bird) {
    d.base<Scriptlet>();
    d.field("birdSceneNode", &Bird::birdSceneNode);
    d.field("area", &Bird::area);
    d.field("durationRate", &Bird::durationRate);
    d.field("positionEpsilon", &Bird::positionEpsilon);
    d.field("bezierCpk1Coord", &Bird::bezierCpk1Coord);
    d.field("bezierCpk2Coord", &Bird::bezierCpk2Coord);
}

Vec2 Bird::randomPosition() const {
    static Random chance; // of its own: boards and rewards don't depend on birds
    Vec2 from = birdSceneNode->position().xy();
    auto choose = [&](float at, float least, float most, bool isForward) {
        float near = isForward ? std::min(at + positionEpsilon, most) : std::max(at - positionEpsilon, least);
        return near + (isForward ? most - near : least - near) * chance.value();
    };
    int turn = bezierTurn_ % 4;
    return {choose(from.x, area.x, area.max().x, turn < 2),
            choose(from.y, area.y, area.max().y, turn == 0 || turn == 3)};
}

// It leaves along one axis and arrives along the other, so that one curve goes over into the next.
void Bird::fly() {
    Vec3 from = birdSceneNode->position(), to(randomPosition(), from.z), way = to - from;
    Vec3 leaving = from, reaching = to;
    if (bezierTurn_++ % 2) {
        leaving.x += bezierCpk1Coord * way.x;
        reaching.y -= bezierCpk2Coord * way.y;
    } else {
        leaving.y += bezierCpk1Coord * way.y;
        reaching.x -= bezierCpk2Coord * way.x;
    }
    last_ = from.xy();
    Tween::bezier(birdSceneNode, BezierPath({from, reaching, leaving, to}), way.length() * durationRate)
        .ease(Ease::Linear)
        .onComplete({this, &Bird::fly});
}

// Seen from the side, it leans with its way and never lies on its back.
void Bird::onFrame() {
    Vec2 step = birdSceneNode->position().xy() - last_;
    last_ = birdSceneNode->position().xy();
    if (std::abs(step.x) < 0.0001f) return;
    birdSceneNode->setLocalScale({step.x < 0 ? -1.f : 1.f, 1, 1});
    float tilt = std::clamp(step.y / std::abs(step.x), -0.5f, 0.5f) * 30;
    birdSceneNode->setLocalEuler({0, 0, step.x < 0 ? -tilt : tilt});
}

}
