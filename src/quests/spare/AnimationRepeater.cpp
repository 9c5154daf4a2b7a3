/*
 * Spawns copies of a template under its own node at a fixed interval, without waiting for the one
 * before to finish, and counts their finishes down in one shared counter.
 */
#include "quests/spare/AnimationRepeater.h"

namespace game {

DESCRIBE(AnimationRepeater) {
    d.base<Scriptlet>();
    d.field("anim", &AnimationRepeater::anim);
    d.field("repeatAmount", &AnimationRepeater::repeatAmount);
    d.field("delay", &AnimationRepeater::delay);
}

void AnimationRepeater::startAnimation() {
    remaining_ = repeatAmount;
    startSteplet(spawn());
}

Steplet AnimationRepeater::spawn() {
    for (int i = 0; i < repeatAmount && anim; ++i) {
        auto copy = instantiate(anim->node(), node())->get<QuestLogAnimation>();
        copy->init(animationParameters);
        copy->node()->setActive(true);
        copy->animationFinished.add({this, &AnimationRepeater::onSimpleAnimationFinished});
        copy->startAnimation(copy->node());
        co_yield RealSeconds{double(delay)};
    }
}

void AnimationRepeater::onSimpleAnimationFinished(Ref<QuestLogAnimation> animation) {
    destroy(animation->node());
    // Compared before counting down: with repeatAmount 3, the first finish meets 3 == 3 and the
    // third brings 0. With 1, the same finish raises both events.
    if (remaining_ == repeatAmount) onFirstAnimationFinished.raise(this);
    if (--remaining_ == 0) onAnimationFinished.raise(this);
}

}
