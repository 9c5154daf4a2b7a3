// A prepared movement: its settings are data of a template, and it can be played on any node.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"

namespace game {

class CustomTweener : public Scriptlet {
public:
    Curve animCurve = Curve::linear(0, 0, 1, 1);
    float duration = 0.3f, startDelay = 0; // seconds
    bool ignoreTimeScale = true;

    virtual Tween tweenTarget(const Ref<SceneNode>& target) = 0;
    Tween tweenSelf(Action<> callback = {}) { return tweenAnother(node(), std::move(callback)); }
    Tween tweenAnother(const Ref<SceneNode>& target, Action<> callback = {}) {
        return tweenTarget(target).onComplete(std::move(callback));
    }

    static void describe(Describe<CustomTweener>&);

protected:
    Tween setUp(Tween tween) const; // with the settings above
};

class CustomAlphaTweener : public CustomTweener {
public:
    float from = 0, to = 1;
    Tween tweenTarget(const Ref<SceneNode>& target) override;
    static void describe(Describe<CustomAlphaTweener>&);
};

class CustomMoveLocalTweener : public CustomTweener {
public:
    Vec3 from, to;
    Tween tweenTarget(const Ref<SceneNode>& target) override;
    static void describe(Describe<CustomMoveLocalTweener>&);
};

// The scale may leave its range on the way, as its curve says; the alpha doesn't.
class CustomVexelUIAlphaAndScaleTweener : public CustomTweener {
public:
    float from = 0, to = 1; // alpha
    float scaleFrom = 0.7f, scaleTo = 1;
    Curve scaleCurve = Curve::linear(0, 0, 1, 1);
    Tween tweenTarget(const Ref<SceneNode>& target) override;
    static void describe(Describe<CustomVexelUIAlphaAndScaleTweener>&);
};

// How a popup comes and goes. Either may be absent.
class PopupTweenController : public Scriptlet {
public:
    Ref<CustomTweener> appAnim, disappAnim;
    static void describe(Describe<PopupTweenController>&);
};

}
