// How a block lands: it is squashed, springs up and settles. Distances in cells, times in seconds; scales are those across
// the fall (X) and along it (Y).
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"

namespace game {

class BlockTweenParams : public SingletonAssetlet<BlockTweenParams> {
public:
    // Squashed.
    float onFellTimeFirstFall = 0.06f;
    float onFellDeltaFirstFallScaleX = 1.09f, onFellDeltaFirstFallScaleY = 0.88f;
    float onFellDeltaFirstFallPosition = 0.04f;
    Curve onFellDeltaFirstFallPositionCurve{{0, 0}, {1, 1, 0, 0}};
    // Up again.
    float onFellTimeUp = 0.08f;
    float onFellDeltaPosition = 0.03f;
    Curve onFellPositionCurveUp{{0, 0, 0, 0}, {1, 1, 0, 0}};
    float onFellDeltaScaleX = 0.97f, onFellDeltaScaleY = 1.04f;
    Curve onFellScaleCurveUp{{0, 0, 0, 0}, {1, 1, 0, 0}};
    // At rest.
    float onFellTimeDown = 0.08f;
    Curve onFellPositionCurveDown{{0, 0, 0, 0}, {1, 1, 0, 0}};
    Curve onFellScaleCurveDown{{0, 0, 0, 0}, {1, 1, 0, 0}};

    static void describe(Describe<BlockTweenParams>&);
};

}
