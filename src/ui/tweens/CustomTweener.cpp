/*
 * Builds the Tween that plays a prepared movement on a given node. Each kind's tweenTarget makes a
 * tween to its end value and passes it through setUp, which adds the shared delay and the choice
 * of clock; tweenAnother then attaches the caller's callback. Alpha and move leave the easing to
 * the Tween, while the kind with alpha and scale runs a plain 0 to 1 value and applies its two
 * curves itself.
 */
#include "ui/tweens/CustomTweener.h"

#include "engine/ui/CanvasGroup.h"

namespace game {

DESCRIBE(CustomTweener) {
    d.base<Scriptlet>();
    d.field("animCurve", &CustomTweener::animCurve);
    d.field("duration", &CustomTweener::duration);
    d.field("startDelay", &CustomTweener::startDelay);
    d.field("ignoreTimeScale", &CustomTweener::ignoreTimeScale);
}
DESCRIBE(CustomAlphaTweener) {
    d.base<CustomTweener>();
    d.field("from", &CustomAlphaTweener::from);
    d.field("to", &CustomAlphaTweener::to);
}
DESCRIBE(CustomMoveLocalTweener) {
    d.base<CustomTweener>();
    d.field("from", &CustomMoveLocalTweener::from);
    d.field("to", &CustomMoveLocalTweener::to);
}
DESCRIBE(CustomVexelUIAlphaAndScaleTweener) {
    d.base<CustomTweener>();
    d.field("from", &CustomVexelUIAlphaAndScaleTweener::from);
    d.field("to", &CustomVexelUIAlphaAndScaleTweener::to);
    d.field("scaleFrom", &CustomVexelUIAlphaAndScaleTweener::scaleFrom);
    d.field("scaleTo", &CustomVexelUIAlphaAndScaleTweener::scaleTo);
    d.field("scaleCurve", &CustomVexelUIAlphaAndScaleTweener::scaleCurve);
}
DESCRIBE(PopupTweenController) {
    d.base<Scriptlet>();
    d.field("appAnim", &PopupTweenController::appAnim);
    d.field("disappAnim", &PopupTweenController::disappAnim);
}

Tween CustomTweener::setUp(Tween tween) const {
    tween.delay(startDelay);
    if (ignoreTimeScale) tween.realTime();
    return tween;
}

Tween CustomAlphaTweener::tweenTarget(const Ref<SceneNode>& target) {
    return setUp(Tween::alpha(target, to, duration)).from(from).ease(animCurve);
}

Tween CustomMoveLocalTweener::tweenTarget(const Ref<SceneNode>& target) {
    return setUp(Tween::moveLocal(target, to, duration)).from(from).ease(animCurve);
}

Tween CustomVexelUIAlphaAndScaleTweener::tweenTarget(const Ref<SceneNode>& target) {
    auto group = target ? target->get<CanvasGroup>() : nullptr;
    // Set before the tween exists, so the group already has its first alpha while startDelay runs.
    // The scale is first set in the lambda.
    if (group) group->alpha = from;
    // The settings are copied in, so changing them later doesn't alter a tween that was already
    // made.
    auto each = [=, from = from, to = to, alphas = animCurve, scaleFrom = scaleFrom, scaleTo = scaleTo,
                 scales = scaleCurve](float share) {
        if (group) group->alpha = from + (to - from) * std::clamp(alphas(share), 0.f, 1.f);
        // Not clamped, unlike the alpha: from 0.7 to 1, a curve value of 1.2 gives 1.06.
        float scale = scaleFrom + (scaleTo - scaleFrom) * scales(share);
        target->setLocalScale({scale, scale, 1});
    };
    return setUp(Tween::value(target, 0, 1, duration, {target, each}));
}

}
