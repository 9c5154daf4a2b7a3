// A written way for the camera. The points stand as in a BezierPath, and are seen from `relativePosition`.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/base/Describe.h"
#include "engine/base/Vec3.h"

namespace game {

struct CameraMoveAnimDescr {
    std::string name;
    Vec3 relativePosition;
    std::vector<Vec3> points;
    float duration = 5; // seconds
    Curve easing = Curve::linear(0, 0, 1, 1);
    static void describe(Describe<CameraMoveAnimDescr>&);
};

}
