/*
 * Registers the three damage delays by name on top of the Assetlet description; a new object
 * starts with the header's values.
 */
#include "level/params/CellPositionDamagingControllerParams.h"

namespace game {

DESCRIBE(CellPositionDamagingControllerParams) {
    d.base<Assetlet>();
    d.field("delayBetweenDamage", &CellPositionDamagingControllerParams::delayBetweenDamage);
    d.field("delayAfterDamage", &CellPositionDamagingControllerParams::delayAfterDamage);
    d.field("delayAfterTargetDamage", &CellPositionDamagingControllerParams::delayAfterTargetDamage);
}

}
