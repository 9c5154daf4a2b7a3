// A queue of condition actions made in code.
#pragma once

#include "core/spare/BaseConditionActionQueue.h"

namespace game {

class ConditionActionQueue : public BaseConditionActionQueue {
public:
    using Actions = std::vector<std::shared_ptr<IConditionAction>>;

    explicit ConditionActionQueue(Actions actions = {}) : actions_(std::move(actions)) {}
    // Or null.
    static std::unique_ptr<ConditionActionQueue> createNotEmptyConditionActionQueue(Actions actions);
    ~ConditionActionQueue() override;

    // These log an error and do nothing while the queue runs.
    void initConditionActions(Actions actions);
    void executeActionQueue();
    void executeActionQueue(Actions actions);

    // The queue ends when this action does; without one, when the running action does.
    void forceComplete(IConditionAction* last = nullptr) { last_ = last ? last : running(); }

private:
    int count() const override { return int(actions_.size()); }
    IConditionAction* action(int index) const override { return actions_[index].get(); }

    Actions actions_;
};

}
