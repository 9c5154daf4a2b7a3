/*
 * Sends a copy of each picture along a curve to the destination, one after another, and calls back
 * when the last has landed.
 */
#include "lobby/flow/panels/AnimatedReward.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(AnimatedReward) {
    d.base<Scriptlet>();
    d.field("pictures", &AnimatedReward::pictures);
}

void AnimatedReward::play(Action<> callback, Ref<SceneNode> destination) {
    // No flight would ever end to call it.
    if (pictures.empty()) return callback();
    Vec3 to = destination->position();
    for (size_t i = 0; i < pictures.size(); ++i) {
        auto copy = instantiate(pictures[i], pictures[i]->parent());
        copy->setActive(true);
        Vec3 from = copy->position();
        BezierPath path;
        // The curve first dips by half the distance, then comes in from 0.5 above: over a distance
        // of 4 it heads for 2 below the start.
        path.add(from, from - Vec3(0, 0.5f * (from - to).length()), to + Vec3(0, 0.5f), to);
        // The third picture starts at 0.24 and lands at 0.84 seconds.
        Tween::bezier(copy, path, duration)
            .delay(double(i) * interval)
            .ease(Ease::InOutSine)
            .realTime()
            .onComplete({this, [=, isLast = i + 1 == pictures.size()] {
                             destroy(copy);
                             if (isLast) callback();
                         }});
    }
}

}
