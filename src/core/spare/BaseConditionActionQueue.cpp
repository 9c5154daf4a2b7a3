/*
 * Walks the actions by index, one at a time, driven by their completion events. runNext hooks
 * proceed to the first action that applies and starts it; its report leads through proceed back to
 * runNext for the rest. An action that finishes within startAction therefore nests these calls.
 */
#include "core/spare/BaseConditionActionQueue.h"

#include "engine/base/Guard.h"

namespace game {

std::vector<IConditionAction*> BaseConditionActionQueue::getActiveActions() const {
    std::vector<IConditionAction*> active;
    for (int i = 0; i < count(); i++)
        if (auto* candidate = action(i); candidate && candidate->checkCondition())
            active.push_back(candidate);
    return active;
}

// A restart in mid-run first unhooks the running action, whose late report would otherwise push
// the new run forward.
void BaseConditionActionQueue::run() {
    stop();
    runNext(0);
}

void BaseConditionActionQueue::stop() {
    letGo();
    running_ = none;
}

void BaseConditionActionQueue::runNext(int index) {
    for (; index < count(); index++) {
        auto* next = action(index);
        if (!next || !next->checkCondition()) continue;
        // Index and handler must be in place before startAction, since the action may report
        // within that call and proceed relies on both.
        running_ = index;
        next->actionComplete().add({this, &BaseConditionActionQueue::proceed});
        try {
            next->startAction();
        } catch (...) {
            engine::reportException();
            next->actionComplete().raise(next, ActionStatus::Fail); // this queue may have ended meanwhile
        }
        return;
    }
    running_ = none;
    isComplete_ = true;
    executionComplete.raise(this); // last: a handler may end the queue
}

void BaseConditionActionQueue::proceed() {
    bool isLast = last_ && running() == last_;
    letGo();
    // After the last action the index jumps to the end: with 4 actions and running_ at 1,
    // runNext(4) skips its loop and completes, while otherwise runNext(2) goes on.
    runNext(isLast ? count() : running_ + 1);
}

void BaseConditionActionQueue::letGo() {
    if (auto* action = running()) action->actionComplete().remove({this, &BaseConditionActionQueue::proceed});
}

}
