/*
 * Registers a scriptlet type that also counts as an IConditionAction.
 */
#include "core/steplets/MBConditionAction.h"

namespace game {

DESCRIBE(MBConditionAction) { d.base<Scriptlet>().implements<IConditionAction>(); }

}
