/*
 * Makes a written camera path loadable as data, by tying each of its members to a field name.
 */
#include "lobby/camera/CameraMoveAnimDescr.h"

namespace game {

DESCRIBE(CameraMoveAnimDescr) {
    d.field("name", &CameraMoveAnimDescr::name);
    d.field("relativePosition", &CameraMoveAnimDescr::relativePosition);
    d.field("points", &CameraMoveAnimDescr::points);
    d.field("duration", &CameraMoveAnimDescr::duration);
    d.field("easing", &CameraMoveAnimDescr::easing);
}

}
