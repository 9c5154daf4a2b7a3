/*
 * Binds the fields of StateSave, which tell an object's state and how it is placed, to their
 * names.
 */
#include "lobby/states/StateSave.h"

namespace game {

DESCRIBE(StateSave) {
    d.field("objectName", &StateSave::objectName);
    d.field("objectStateInd", &StateSave::objectStateInd);
    d.field("objectStateName", &StateSave::objectStateName);
    d.field("position", &StateSave::position);
    d.field("rotation", &StateSave::rotation);
    d.field("size", &StateSave::size);
    d.field("enabled", &StateSave::enabled);
}

}
