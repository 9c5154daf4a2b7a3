/*
 * Describes IsoAlive through its base, adding no fields of its own.
 */
#include "lobby/flow/characters/IsoAlive.h"

namespace game {

DESCRIBE(IsoAlive) { d.base<IsoFieldObject>(); }

}
