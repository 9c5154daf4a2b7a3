// A scenario item that is made of callbacks. Its action is given one to call when it is done:
//
//   queue->addIdle([](Action<> done) { D::i<IPopupManager>()->openPopup("RewardPopup", {.closed = done, .aborted = done}); });
//
// An action that throws is logged, and the item comes no more; a condition that throws counts as not met.
#pragma once

#include "engine/base/Action.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

class AsyncScenarioItem : public std::enable_shared_from_this<AsyncScenarioItem>, public IScenarioItem {
public:
    using Condition = std::function<bool()>;
    static bool alwaysTrue() { return true; }

    AsyncScenarioItem(Condition condition, Action<Action<>> action, bool isRemovable, bool isPopupScenario)
        : condition_(std::move(condition)), action_(std::move(action)), isRemovable_(isRemovable),
          isPopupScenario_(isPopupScenario) {}
    explicit AsyncScenarioItem(Action<Action<>> action)
        : AsyncScenarioItem(alwaysTrue, std::move(action), true, false) {}
    AsyncScenarioItem(LobbyTurn turn, Condition condition, Action<Action<>> action) // once
        : AsyncScenarioItem(std::move(condition), std::move(action), true, turn >= LobbyTurn::Parcel) {
        turn_ = turn;
    }

    bool isRemovable() const override { return isRemovable_; }
    bool isPopupScenario() const override { return isPopupScenario_; }
    LobbyTurn turn() const override { return turn_.value_or(IScenarioItem::turn()); }
    bool checkCondition() override;
    void execute() override;

private:
    Condition condition_;
    Action<Action<>> action_;
    bool isRemovable_, isPopupScenario_;
    std::optional<LobbyTurn> turn_;
};

}
