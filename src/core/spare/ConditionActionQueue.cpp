/*
 * Owns its actions through shared pointers and guards the base queue against being started or
 * refilled while it runs.
 */
#include "core/spare/ConditionActionQueue.h"

#include "engine/base/Log.h"

namespace game {

std::unique_ptr<ConditionActionQueue> ConditionActionQueue::createNotEmptyConditionActionQueue(
    Actions actions) {
    return actions.empty() ? nullptr : std::make_unique<ConditionActionQueue>(std::move(actions));
}

ConditionActionQueue::~ConditionActionQueue() {
    if (!isComplete()) Log::warning("Disposing not completed ConditionActionQueue");
    // Must happen here and not in the base destructor: stop reaches the running action through the
    // virtual action(), which needs this class and actions_ still alive.
    stop();
}

void ConditionActionQueue::initConditionActions(Actions actions) {
    // The base remembers only an index, so a new list in mid-run would make it point at a
    // different action.
    if (isRunning()) return Log::error("Attemp to init executing ConditionActionQueue");
    actions_ = std::move(actions);
}

void ConditionActionQueue::executeActionQueue() {
    if (isRunning()) return Log::error("ConditionActionQueue has already been started");
    run();
}

void ConditionActionQueue::executeActionQueue(Actions actions) {
    // While running, the list stays as it is and the call below logs the error.
    if (!isRunning()) actions_ = std::move(actions);
    executeActionQueue();
}

}
