// How the signs at the edges of a screen slide in and out. All of one screen share it.
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"
#include "engine/base/Curve.h"
#include "engine/base/Vec3.h"

namespace game {

class TweenPanelPositionAndScaleSettings : public Assetlet {
public:
    float forwardDuration = 0.3f, forwardDelay = 0, reverseDuration = 0.2f; // seconds
    Curve curveForward = Curve::linear(0, 0, 1, 1), positionCurveReverse = Curve::linear(0, 0, 1, 1);
    float horizontalDeltaMove = 200, verticalDeltaMove = 200; // out of the screen

    Vec3 verticalScaleFrom{1, 1, 1}, verticalScaleTo{1, 1, 1}, horizontalScaleFrom{1, 1, 1},
        horizontalScaleTo{1, 1, 1};
    float forwardScaleDuration = 0.3f, reverseScaleDuration = 0.2f;
    Curve forwardScaleCurve = Curve::linear(0, 0, 1, 1), reverseScaleCurve = Curve::linear(0, 0, 1, 1);

    static void describe(Describe<TweenPanelPositionAndScaleSettings>&);
};

}
