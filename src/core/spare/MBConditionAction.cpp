/*
 * Registers the component with its base and the interface IConditionAction.
 */
#include "core/spare/MBConditionAction.h"

namespace game {

DESCRIBE(MBConditionAction) { d.base<Scriptlet>().implements<IConditionAction>(); }

}
