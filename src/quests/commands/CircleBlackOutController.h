// Darkens the screen but for a circle around something, which closes or opens.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Curve.h"
#include "engine/ui/Graphic.h"

namespace game {

class CircleBlackOutController : public Graphic {
public:
    float forwardDuration = 0.35f, reverseDuration = 0.35f; // seconds to close and to open it
    float largeRadius = 900, smallRadius = 0;               // units of the screen
    Curve curveForward = Curve::linear(0, 0, 1, 1), curveReverse = Curve::linear(0, 0, 1, 1);

    // Around the middle of the screen without a target.
    void playForward(Action<> callback, Ref<SceneNode> targetObject = {});
    void playReverse(Action<> callback, Ref<SceneNode> targetObject = {});

    void onCreate() override;
    static void describe(Describe<CircleBlackOutController>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    void remove();
    void focusOnTarget(const Ref<SceneNode>& targetObject);
    Steplet scale(float from, float to, float duration, Curve curve, Action<> callback);

    Vec2 centre_;
    float radius_ = 0;
};

}
