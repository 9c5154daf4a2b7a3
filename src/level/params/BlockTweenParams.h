// How a block lands: it is squashed, springs up and settles. Distances in cells, times in seconds; scales are those across
// the fall (X) and along it (Y).
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"

namespace game {

class BlockTweenParams : public SingletonAssetlet<BlockTweenParams> {
public:
    // Squashed.
    float OnFellTimeFirstFall = 0.06f;
    float OnFellDeltaFirstFallScaleX = 1.09f, OnFellDeltaFirstFallScaleY = 0.88f;
    float OnFellDeltaFirstFallPosition = 0.04f;
    Curve OnFellDeltaFirstFallPositionCurve{{0, 0}, {1, 1, 0, 0}};
    // Up again.
    float OnFellTimeUp = 0.08f;
    float OnFellDeltaPosition = 0.03f;
    Curve OnFellPositionCurveUp{{0, 0, 0, 0}, {1, 1, 0, 0}};
    float OnFellDeltaScaleX = 0.97f, OnFellDeltaScaleY = 1.04f;
    Curve OnFellScaleCurveUp{{0, 0, 0, 0}, {1, 1, 0, 0}};
    // At rest.
    float OnFellTimeDown = 0.08f;
    Curve OnFellPositionCurveDown{{0, 0, 0, 0}, {1, 1, 0, 0}};
    Curve OnFellScaleCurveDown{{0, 0, 0, 0}, {1, 1, 0, 0}};

    static void describe(Describe<BlockTweenParams>&);
};

}
