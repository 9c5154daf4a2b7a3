/*
 * Registers the settings of falling by name, after those of Assetlet. A delay added to the class
 * stays unknown to the description until it is listed here.
 */
#include "level/params/CollapseTweenParams.h"

namespace game {

DESCRIBE(CollapseTweenParams) {
    d.base<Assetlet>();
    d.field("fallingDelay", &CollapseTweenParams::fallingDelay);
    d.field("startSpeed", &CollapseTweenParams::startSpeed);
    d.field("acceleration", &CollapseTweenParams::acceleration);
    d.field("maxSpeed", &CollapseTweenParams::maxSpeed);
    d.field("teleportTime", &CollapseTweenParams::teleportTime);
    d.field("diagonalFall", &CollapseTweenParams::diagonalFall);
}

}
