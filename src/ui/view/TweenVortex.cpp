/*
 * Moves each object in a steplet of its own, step by step, until it arrives, its time is up or one
 * of the two nodes is gone. The target's position is read anew at each step, so a moving target is
 * followed.
 */
#include "ui/view/TweenVortex.h"

#include "core/steplets/StepletRunner.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

void TweenVortex::simpleVortex(const std::vector<Ref<SceneNode>>& objects, const Ref<SceneNode>& targetObject,
                               double duration, float velocity, bool clockwise) {
    for (auto& object : objects)
        StepletRunner::instance()->runSteplet(pull(object, targetObject, duration, velocity, clockwise));
}

// It begins half-way between the circle and the target, and turns to the target on the way.
Steplet TweenVortex::pull(Ref<SceneNode> object, Ref<SceneNode> target, double duration, float velocity,
                          bool clockwise) {
    float whole = (object->position() - target->position()).xy().length();
    for (double end = Time::now() + duration; Time::now() < end && object && target;) {
        Vec2 away = (object->position() - target->position()).xy();
        float distance = away.length(), step = velocity * float(Time::delta());
        // Keeps the last step from going too far, and keeps a distance of 0 away from the
        // divisions below.
        if (distance <= step) {
            object->setPosition(target->position());
            co_return;
        }
        // 45 degrees at the full distance, 67.5 at half of it, nearly 90, straight inwards, at the
        // end. The maximum holds it at 45 if the target moves further off.
        float turn = pi / 2 - pi / 4 * distance / std::max(whole, distance);
        // With away at (1, 0) along is (0, -1): from the right side downwards, which is clockwise.
        Vec2 along = Vec2(away.y, -away.x) / distance, inwards = away / -distance;
        if (!clockwise) along = -along;
        Vec2 way = along * std::cos(turn) + inwards * std::sin(turn);
        object->setPosition(object->position() + Vec3(way * step));
        co_yield nullptr;
    }
}

}
