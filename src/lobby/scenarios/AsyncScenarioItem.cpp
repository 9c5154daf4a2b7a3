#include "lobby/scenarios/AsyncScenarioItem.h"

#include "engine/base/Guard.h"

namespace game {

bool AsyncScenarioItem::checkCondition() {
    bool isMet = false;
    guarded([&] { isMet = condition_(); });
    return isMet;
}

void AsyncScenarioItem::execute() {
    Action<> done{this, [this, isDone = false]() mutable {
                      if (!std::exchange(isDone, true)) executionFinished.raise(this);
                  }};
    try {
        action_(done);
    } catch (...) {
        reportException();
        isRemovable_ = true;
        done();
    }
}

}
