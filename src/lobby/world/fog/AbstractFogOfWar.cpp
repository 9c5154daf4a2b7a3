/*
 * Describes this fog as a Scriptlet with no fields of its own.
 */
#include "lobby/world/fog/AbstractFogOfWar.h"

namespace game {

DESCRIBE(AbstractFogOfWar) { d.base<Scriptlet>(); }

}
