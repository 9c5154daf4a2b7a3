/*
 * Describes the type and names its one field, cameraAngle.
 */
#include "dialogue/sequencer/DefaultCameraAngle.h"

namespace game {

DESCRIBE(DefaultCameraAngle) {
    d.base<Scriptlet>();
    d.field("cameraAngle", &DefaultCameraAngle::cameraAngle);
}

}
