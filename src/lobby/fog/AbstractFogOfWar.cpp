/*
 * Describes the common base of the fogs, which adds no fields to Scriptlet.
 */
#include "lobby/fog/AbstractFogOfWar.h"

namespace game {

DESCRIBE(AbstractFogOfWar) { d.base<Scriptlet>(); }

}
