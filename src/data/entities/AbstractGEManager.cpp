/*
 * Describes the manager as a Scriptlet without fields of its own.
 */
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(AbstractGEManager) { d.base<Scriptlet>(); }

}
