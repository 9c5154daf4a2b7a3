// One that is done as soon as its action returns.
#pragma once

#include "lobby/scenarios/AsyncScenarioItem.h"

namespace game {

class SimpleScenarioItem : public AsyncScenarioItem {
public:
    SimpleScenarioItem(Condition condition, Action<> action, bool isRemovable, bool isPopupScenario)
        : AsyncScenarioItem(
              std::move(condition),
              [action = std::move(action)](const Action<>& done) {
                  // done comes second, so the item isn't reported finished while action still
                  // runs; if action throws, done isn't called here at all.
                  action();
                  done();
              },
              isRemovable, isPopupScenario) {}
    // Ready at any time, removable and not counted as a popup.
    explicit SimpleScenarioItem(Action<> action)
        : SimpleScenarioItem(alwaysTrue, std::move(action), true, false) {}
};

}
