/*
 * Binds the list and the start call to scene data, and moves on when the running action has
 * vanished.
 */
#include "core/spare/MBConditionActionQueue.h"

namespace game {

DESCRIBE(MBConditionActionQueue) {
    d.base<Scriptlet>();
    d.field("_conditionsList", &MBConditionActionQueue::conditionsList_);
    d.call("ExecuteActionQueue", &MBConditionActionQueue::executeActionQueue);
}

void MBConditionActionQueue::onFrame() {
    if (isRunning() && !running()) proceed();
}

}
