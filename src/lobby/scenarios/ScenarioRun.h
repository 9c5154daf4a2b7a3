// A run of a scenario item, from its making on. It is over when the item says so, when the item throws, and when it is
// destroyed:
//
//   ScenarioRun run(item);
//   co_yield run;
#pragma once

#include "core/registry/Service.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

class ScenarioRun {
public:
    explicit ScenarioRun(Service<IScenarioItem> item);
    ScenarioRun(const ScenarioRun&) = delete;
    ~ScenarioRun();

    bool keepWaiting() const { return item_ && !isOver_; }
    bool hasFailed() const { return hasFailed_; }

private:
    void onFinished() { isOver_ = true; }

    Service<IScenarioItem> item_;
    bool isOver_ = false, hasFailed_ = false;
};

}
