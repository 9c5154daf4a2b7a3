// Runs condition actions one after the other and skips those that don't apply when their turn comes. One that fails,
// throws or is destroyed doesn't stop the rest. The derived queues say where the actions are kept. Main thread only.
#pragma once

#include "core/spare/IConditionAction.h"

namespace game {

class BaseConditionActionQueue {
public:
    virtual ~BaseConditionActionQueue() = default;

    Event<BaseConditionActionQueue*> executionComplete;
    bool isComplete() const { return isComplete_; }          // has run through at least once
    std::vector<IConditionAction*> getActiveActions() const; // those that apply now

protected:
    virtual int count() const = 0;
    virtual IConditionAction* action(int index) const = 0; // null for one that is gone

    void run();
    bool isRunning() const { return running_ != none; }
    IConditionAction* running() const { return isRunning() ? action(running_) : nullptr; }
    void proceed(); // from the running action to the next one
    void stop();    // without an end that anybody hears of

    IConditionAction* last_ = nullptr; // the queue ends after this one

private:
    void runNext(int index);
    void letGo();

    static constexpr int none = -1;
    int running_ = none;
    bool isComplete_ = false;
};

}
