/*
 * Describes AbstractGEManager to the type registry, with Scriptlet as its base.
 */
#include "data/gem/AbstractGEManager.h"

namespace game {

DESCRIBE(AbstractGEManager) { d.base<Scriptlet>(); }

}
