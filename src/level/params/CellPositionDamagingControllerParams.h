// How long damaged positions stay locked, in seconds.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class CellPositionDamagingControllerParams : public SingletonAssetlet<CellPositionDamagingControllerParams> {
public:
    float delayBetweenDamage = 0.01f; // where one position is hit after the other
    float delayAfterDamage = 0.1f;
    float delayAfterTargetDamage = 0.25f; // where something flies to its goal

    static void describe(Describe<CellPositionDamagingControllerParams>&);
};

}
