/*
 * Runs the tweens by which a new view replaces an old one: a fall, a rise of the old view, or a
 * plain fade, depending on the build type. The old view may be null, and then only the new one is
 * animated. For falls and rises the callback hangs on a separate delayed call, for fades on the
 * new view's alpha tween.
 */
#include "lobby/states/StateAppearance.h"

#include "lobby/states/IImageSelectUI.h"
#include "ui/sound/AudioManager.h"

namespace game {

namespace {

void fall(IsoStaticStateView& now, const Ref<IsoStaticStateView>& before, const Action<>& done) {
    AppearanceTimings timings;
    auto node = now.node();
    // The resting place is read before the view is lifted, since the drop has to end there.
    Vec3 place = node->localPosition();
    AudioManager::instance()->soundController().play("IsoObjectFall");
    node->setLocalPosition(place + Vec3(0, timings.startPositionVerticalOffset));
    now.tweenAlpha(0, 1, timings.alphaTime, {}, timings.alphaAppearCurve);
    if (before) before->tweenAlpha(1, 0, timings.alphaTime, {}, timings.alphaAppearCurve);
    now.tweenLocalY(place.y, timings.tweenTime, {}, timings.isoStateEase);
    // With the default times the squash runs from 0.6 to 0.725 and the recovery to 0.85; done
    // follows at 0.86, after the last tween.
    for (auto [to, delay] : {std::pair(Vec3(1.05f, 0.95f, 1), timings.tweenTime),
                             std::pair(Vec3(1, 1, 1), timings.tweenTime + timings.scaleTime / 2)})
        Tween::scale(node, to, timings.scaleTime / 2).delay(delay).ease(timings.isoStateScaleEase);
    Tween::call(node, timings.tweenTime + timings.scaleTime + 0.01, done);
}

void rise(IsoStaticStateView& now, const Ref<IsoStaticStateView>& before, const Action<>& done) {
    AppearanceTimings timings;
    if (before) {
        // The old view isn't lowered again here; StateOfISO::load puts a loaded view back in its
        // place.
        before->tweenLocalY(before->node()->localPosition().y + timings.startPositionVerticalOffset,
                            timings.tweenTime, {}, timings.isoStateEase);
        before->tweenAlpha(1, 0, timings.tweenTime, {}, timings.alphaAppearCurve);
    }
    now.tweenAlpha(0, 1, timings.alphaAppearDuration, {}, timings.alphaAppearCurve);
    // The longer of the two parts counts: max(0.6, 0.7) + 0.01 = 0.71 seconds.
    Tween::call(now.node(), std::max(timings.tweenTime, timings.alphaAppearDuration) + 0.01, done);
}

}

// Types without a branch of their own, such as None or CrossFade, come out as a cross-fade.
void StateAppearance::show(BuildType type, IsoStaticStateView& now, Ref<IsoStaticStateView> before,
                           float duration, Action<> done) {
    if (type == BuildType::Fall || type == BuildType::BuildingObject) return fall(now, before, done);
    if (type == BuildType::CrossRiseAlpha) return rise(now, before, done);
    AppearanceTimings timings;
    if (duration <= 0) duration = timings.alphaAppearDuration;
    // With Alpha the old view stays opaque, so that nothing shines through while the new one fades
    // in over it.
    if (before && type != BuildType::Alpha) before->tweenAlpha(1, 0, duration, {}, timings.alphaAppearCurve);
    if (before && type == BuildType::Alpha) before->node()->translate({0, 0, 0.001f}); // behind the new one
    now.tweenAlpha(0, 1, duration, std::move(done), timings.alphaAppearCurve);
}

}
