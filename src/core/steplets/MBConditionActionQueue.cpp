/*
 * Registers a scriptlet with its list of conditions and the ExecuteActionQueue call by name.
 */
#include "core/steplets/MBConditionActionQueue.h"

namespace game {

DESCRIBE(MBConditionActionQueue) {
    d.base<Scriptlet>();
    d.field("_conditionsList", &MBConditionActionQueue::_conditionsList);
    d.call("ExecuteActionQueue", &MBConditionActionQueue::ExecuteActionQueue);
}

}
