/*
 * Describes a person as a field object, adding no fields.
 */
#include "lobby/world/objects/IsoAlive.h"

namespace game {

DESCRIBE(IsoAlive) { d.base<IsoFieldObject>(); }

}
