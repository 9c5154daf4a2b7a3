/*
 * Subscribes to the item's end before starting it, since execute may finish within the call, and
 * unsubscribes when destroyed.
 */
#include "lobby/scenarios/ScenarioRun.h"

#include "engine/base/Guard.h"

namespace game {

ScenarioRun::ScenarioRun(Service<IScenarioItem> item) : item_(std::move(item)) {
    item_->executionFinished.add({this, &ScenarioRun::onFinished});
    // Stays true if execute throws, because the line that clears it is then skipped.
    hasFailed_ = true;
    guarded([this] {
        item_->execute();
        hasFailed_ = false;
    });
    if (hasFailed_) isOver_ = true;
}

ScenarioRun::~ScenarioRun() {
    if (item_) item_->executionFinished.remove({this, &ScenarioRun::onFinished});
}

}
