/*
 * Registers the four gathering times and the curve under text names, on top of what Assetlet
 * describes; the header's initialisers give the values a new object starts with.
 */
#include "level/params/BonusCellPositionDamagingControllerParams.h"

namespace game {

DESCRIBE(BonusCellPositionDamagingControllerParams) {
    d.base<Assetlet>();
    d.field("gatheringDuration", &BonusCellPositionDamagingControllerParams::gatheringDuration);
    d.field("gatheringAnimCurve", &BonusCellPositionDamagingControllerParams::gatheringAnimCurve);
    d.field("gatheringWaitDuration", &BonusCellPositionDamagingControllerParams::gatheringWaitDuration);
    d.field("delayAfterTargetDamage", &BonusCellPositionDamagingControllerParams::delayAfterTargetDamage);
}

}
