/*
 * Shows the blender as it was before the last won level and then lets it rise. inject has to set
 * startLevelsPassed_ before it calls Blender::inject, which reads it through firstProgress for the
 * filling and the gifts. After a short wait rise calls animate, which shows one level per call and
 * at its end lets the gift at the current progress bounce.
 */
#include "live/events/bar/AnimatableBlender.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

static constexpr const char *seenKey = "SeenInBlender", *bouncingTrigger = "bounce";

DESCRIBE(AnimatableBlender) {
    d.base<Blender>();
    d.field("blades", &AnimatableBlender::blades);
    d.field("lid", &AnimatableBlender::lid);
}

void AnimatableBlender::inject(Ref<BaseSinglePlayerEvent> event) {
    int now = std::max(0, event->levelsProgress()), seen = event->getIntUserDataValue(seenKey, 0);
    // With 5 levels won and 3 seen it starts at 4, so only the last one is shown rising. With 5
    // seen it starts at 5, and animate finds nothing to do.
    startLevelsPassed_ = now > seen ? now - 1 : now;
    event->setIntUserDataValue(seenKey, now);
    Blender::inject(std::move(event));
    startSteplet(rise());
}

// Once the window is there.
Steplet AnimatableBlender::rise() {
    co_yield RealSeconds{0.6};
    animate(0.5);
}

// When all levels are seen it returns at once, and onEnd isn't called.
void AnimatableBlender::animate(double duration, Action<> onEnd) {
    if (!eventController() || startLevelsPassed_ >= eventController()->levelsProgress()) return;
    // The count goes up here and not when the tween ends, so another call meanwhile takes the next
    // level. With 10 levels and 4 seen the tween runs from 0.4 to 0.5.
    float before = progressPerLevel() * float(startLevelsPassed_++);
    Tween::value(node(), before, before + progressPerLevel(), duration,
                 {this, &AnimatableBlender::setBlenderProgress})
        .realTime()
        .onComplete({this, [this, onEnd] {
                         setBouncing();
                         if (onEnd) onEnd();
                     }});
    AudioManager::instance()->soundController().play("blender");
    constexpr double beat = 0.05;
    // Half a second gives 0.5 / 0.05 = 10 beats, so blades and lid move about as long as the
    // filling rises.
    int beats = int(duration / beat);
    if (blades) Tween::scale(blades, Vec3{-1, 1, 1}, beat).realTime().pingPong(beats);
    if (lid) Tween::moveLocalY(lid, lid->localPosition().y + 4, beat).realTime().pingPong(beats);
}

void AnimatableBlender::setBouncing() {
    for (auto& gift : gifts)
        if (gift.level == eventController()->levelsProgress() && gift.animator)
            gift.animator->setTrigger(bouncingTrigger);
}

void AnimatableBlender::stopBouncing(int progress) {
    for (auto& gift : gifts)
        if (gift.level == progress) gift.setActive(true);
}

Ref<SceneNode> AnimatableBlender::getGiftTransform(int level) const {
    auto found = std::ranges::find(gifts, level, &GiftItem::level);
    return found == gifts.end() ? nullptr : found->gift;
}

}
