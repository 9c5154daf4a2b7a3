/*
 * Registers the settings of a swap and the names of its animation types. The text names differ
 * from the members in places, as with ScaleVector, so renaming one side doesn't rename the other.
 */
#include "level/params/ShuffleTweenController.h"

namespace game {

using CellAnimationType = ShuffleTweenController::CellAnimationType;
DESCRIBE_ENUM(CellAnimationType, move, movaAndScale);

DESCRIBE(ShuffleTweenController) {
    d.base<Assetlet>();
    d.field("shuffleDuration", &ShuffleTweenController::shuffleDuration);
    d.field("animationCurve", &ShuffleTweenController::animationCurve);
    d.field("animationType", &ShuffleTweenController::animationType);
    d.field("ScaleVector", &ShuffleTweenController::scaleVector);
    d.field("MoveForMouse", &ShuffleTweenController::moveForMouse);
}

}
