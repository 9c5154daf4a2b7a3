/*
 * Runs the actions whose conditions hold one after another: each completion starts the search for
 * the next, and the end of the list raises ExecutionComplete.
 */
#include "core/steplets/BaseConditionActionQueue.h"

namespace game {

std::vector<IConditionAction*> BaseConditionActionQueue::GetActiveActions() const {
    std::vector<IConditionAction*> active;
    for (int i = 0; i < count(); i++)
        if (auto* candidate = action(i); candidate && candidate->CheckCondition())
            active.push_back(candidate);
    return active;
}

void BaseConditionActionQueue::run() {
    // A new run must stop listening to the old action, or its completion would move this run on.
    letGo();
    runNext(0);
}

void BaseConditionActionQueue::runNext(int index) {
    for (; index < count(); index++) {
        auto* next = action(index);
        if (!next || !next->CheckCondition()) continue;
        // The index and the subscription come before the start, because an action may complete
        // within StartAction. That call then runs the next action, so nothing may follow it here.
        running_ = index;
        next->ActionComplete().add({this, &BaseConditionActionQueue::onActionComplete});
        next->StartAction();
        return;
    }
    running_ = none;
    isComplete_ = true;
    ExecutionComplete.raise(this); // last: a handler may end the queue
}

void BaseConditionActionQueue::onActionComplete() {
    bool isLast = last_ && running() == last_;
    letGo();
    // Passing count() skips the remaining actions and goes straight to completion.
    runNext(isLast ? count() : running_ + 1);
}

void BaseConditionActionQueue::letGo() {
    if (auto* action = running())
        action->ActionComplete().remove({this, &BaseConditionActionQueue::onActionComplete});
}

}
