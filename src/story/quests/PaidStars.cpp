/*
 * Sends copies of the star one by one along a curve from the counter to a place, with a sound at
 * each landing. The caller hears of it through onLanded when the last copy arrives; with a count
 * of 0 nothing flies and onLanded isn't called.
 */
#include "story/quests/PaidStars.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PaidStars) {
    d.base<Scriptlet>();
    d.field("star", &PaidStars::star);
    d.field("counter", &PaidStars::counter);
}

void PaidStars::onCreate() { SceneComponentProvider::registerComponent<PaidStars>(this); }

void PaidStars::fly(int count, Vec3 place, const Action<>& onLanded) {
    for (int i = 0; i < count; i++) {
        auto copy = instantiate(star, star->parent());
        // The target takes the depth of the icon, so the star stays in one plane.
        Vec3 from = counter->icon->position(), to(place.xy(), from.z);
        copy->setPosition(from);
        copy->setActive(true);
        BezierPath path;
        path.add(from, from - Vec3(0, 0.5f * (from - to).length()), to + Vec3(0, 0.5f), to);
        // With three stars the delays are 0, 0.15 and 0.3 seconds, so the last lands after 0.9.
        Tween::scale(copy, 1, flightTime).from(0.7f).delay(i * interval);
        Tween::bezier(copy, path, flightTime)
            .delay(i * interval)
            .ease(Ease::InOutSine)
            .onComplete({this, [copy, onLanded, isLast = i == count - 1] {
                             destroy(copy);
                             AudioManager::instance()->soundController().play("targetLanding");
                             if (isLast) onLanded();
                         }});
    }
}

}
