/*
 * Sends copies of a star from their counter to the row, one for each star of the price. When the
 * last has landed the row plays its button animation, and only then is the whole finished.
 */
#include "story/quests/questlog/StarFlyQuestLogAnimation.h"

#include "engine/motion/Tween.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "story/quests/questlog/QuestTemplateExtended.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(StarFlyQuestLogAnimation) {
    d.base<QuestLogAnimation>();
    d.field("star", &StarFlyQuestLogAnimation::star);
    d.field("tweenTime", &StarFlyQuestLogAnimation::tweenTime);
    d.field("interval", &StarFlyQuestLogAnimation::interval);
}

void StarFlyQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    auto task = row->get<QuestTemplateExtended>();
    fly(task->info().requiredStars, task->starObject,
        {this, [this, task] {
             task->applyButtonAnimation({this, [this] { finishAnimation(); }});
         }});
}

void StarFlyQuestLogAnimation::fly(int count, Ref<SceneNode> target, Action<> onLanded) {
    auto stars = FlyingRewardDestination::container()->getDestination("rum");
    auto counter = stars ? stars->transform() : nullptr;
    // With nothing to fly or nowhere to go, onLanded is still called, or whoever waits for the
    // landing would wait for good.
    if (!counter || !star || !target || count < 1) return onLanded();
    for (int i = 0; i < count; i++) {
        auto copy = instantiate(star, star->parent());
        // The start takes its z from the target, so the whole flight stays at one depth.
        Vec3 to = target->position(), from(counter->position().xy(), to.z);
        copy->setPosition(from);
        copy->setActive(true);
        BezierPath path;
        // The first bend lies below the start in y by half the distance: for a way of 4 it is 2
        // lower.
        path.add(from, from - Vec3(0, 0.5f * (from - to).length()), to + Vec3(0, 0.5f), to);
        // With the default 0.6 and 0.15, three stars leave at 0, 0.15 and 0.3, and the last lands
        // at 0.9. All fly equally long, so the last to leave is the last to land. isLast relies on
        // that, so interval must not be negative.
        double delay = i * double(interval);
        Tween::scale(copy, 1, tweenTime).from(0.7f).delay(delay).realTime();
        Tween::bezier(copy, path, tweenTime)
            .delay(delay)
            .ease(Ease::InOutSine)
            .realTime()
            .onComplete({this, [copy, onLanded, isLast = i == count - 1] {
                             destroy(copy);
                             AudioManager::instance()->soundController().play("targetLanding");
                             if (isLast) onLanded();
                         }});
    }
}

}
