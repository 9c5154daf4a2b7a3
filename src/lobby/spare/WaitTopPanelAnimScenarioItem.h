// Is over when all of these signs are hidden.
#pragma once

#include "app/panel/PanelItemView.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

// Its condition is always met, so it can run whenever it is asked. The steplet walks itemViews_ by
// reference, so the item has to stay alive until executionFinished is raised. With no views that
// happens without a wait.
class WaitTopPanelAnimScenarioItem : public std::enable_shared_from_this<WaitTopPanelAnimScenarioItem>,
                                     public IScenarioItem {
public:
    explicit WaitTopPanelAnimScenarioItem(std::vector<Ref<PanelItemView>> itemViews, bool isRemovable = true)
        : itemViews_(std::move(itemViews)), isRemovable_(isRemovable) {}

    bool isRemovable() const override { return isRemovable_; }
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override { return true; }
    void execute() override;

private:
    Steplet waitForHidden();

    std::vector<Ref<PanelItemView>> itemViews_;
    bool isRemovable_;
};

}
