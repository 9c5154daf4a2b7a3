// How blocks fall. Times in seconds.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"

namespace game {

class CollapseTweenParams : public SingletonAssetlet<CollapseTweenParams> {
public:
    static constexpr float SQRT_2 = 1.4142135f;

    float collapseDelay = 0.1f;     // before the first falls, and before a batch of new blocks
    float collapseResetTime = 0.2f; // so long nothing fell: the next fall is a first one again

    float fallingTime = 0.08f; // from cell to cell
    float diagonalFallingTime() const { return fallingTime * SQRT_2; }
    Curve fallingStartCurve{{0, 0, 0, 0}, {1, 1}};
    Curve fallingLinearCurve = Curve::linear(0, 0, 1, 1);
    float fallingStartWayTime = 1;   // times fallingTime, for a block's first cell
    float fallingStartDelay = 0.05f; // before it
    float fallingDelay = 0.03f;      // and for each block below that started earlier

    float racingTime = 0.1f; // of a new block into its cell
    Curve racingCurve = Curve::linear(0, 0, 1, 1);
    float timeBetweenGenerations = 0.1f;
    // A generator that drops so many blocks in a row, each this soon after the one before, shortens the start delay.
    int generatorsStepsToFastFall = 3;
    float timeToCountFastGeneration = 0.3f;
    float generatorsStepsToFastFallStep = 0.01f;

    static void describe(Describe<CollapseTweenParams>&);
};

}
