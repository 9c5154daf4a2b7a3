// How the blocks of a match gather where a bonus comes to be. Times in seconds.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"

namespace game {

class BonusCellPositionDamagingControllerParams
    : public SingletonAssetlet<BonusCellPositionDamagingControllerParams> {
public:
    float gatheringDuration = 0.2f;
    Curve gatheringAnimCurve{{0, 0, 0, 0}, {1, 1}};
    float gatheringWaitDuration = 0.2f; // until they are hit, if more than one flies
    float delayAfterTargetDamage = 0.25f;

    static void describe(Describe<BonusCellPositionDamagingControllerParams>&);
};

}
