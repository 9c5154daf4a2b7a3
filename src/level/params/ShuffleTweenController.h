// How two blocks change places when the player swaps them.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"
#include "engine/base/Vec3.h"

namespace game {

class ShuffleTweenController : public SingletonAssetlet<ShuffleTweenController> {
public:
    enum class CellAnimationType { move, movaAndScale };

    float shuffleDuration = 0.2f; // seconds
    Curve animationCurve{{0, 0, 0, 0}, {1, 1, 0, 0}};
    CellAnimationType animationType = CellAnimationType::movaAndScale;
    // By which the upper one grows and the lower one shrinks on the way.
    Vec3 scaleVector{0.18f, 0.18f, 0.18f};
    bool moveForMouse = true; // a dragged block follows the finger

    static void describe(Describe<ShuffleTweenController>&);
};

}
