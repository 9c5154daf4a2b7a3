/*
 * Registers the component on top of Scriptlet.
 */
#include "core/steplets/AbstractAsyncAction.h"

namespace game {

DESCRIBE(AbstractAsyncAction) { d.base<Scriptlet>(); }

}
