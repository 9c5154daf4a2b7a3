// Shakes the board. A shake that comes while another one runs makes it stronger; a longer one takes its place.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"

namespace game {

class GridShaker : public Scriptlet {
public:
    struct ShakeParams {
        double duration = 0;  // seconds
        Curve xCurve, yCurve; // the way over the share of the time, in world units
    };
    float multiplierAddition = 0.25f, maxMultiplier = 1.75f;

    void shakeIt(const ShakeParams& params);

    static void describe(Describe<GridShaker>&);

private:
    void move(float share);

    ShakeParams currentParams_;
    float currentMultiplier_ = 1;
    Vec3 baseGridPosition_;
    Tween shaking_;
};

}
