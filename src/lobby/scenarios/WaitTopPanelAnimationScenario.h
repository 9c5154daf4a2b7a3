// Lets code wait until signs of the lobby have slid away. As long as an item is left the lobby counts as busy.
//
//   auto panel = S::di<WaitTopPanelAnimationScenario>();
//   panel->addItem(std::make_shared<WaitTopPanelAnimScenarioItem>(signs));
//   co_yield panel->execute();
#pragma once

#include "core/registry/Service.h"
#include "core/util/IAwaitable.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

class WaitTopPanelAnimationScenario : public Scriptlet, public virtual IAwaitable {
public:
    void addItem(Service<IScenarioItem> item) { items_.push_back(std::move(item)); }
    bool itemsEmpty() const { return items_.empty(); }
    Steplet execute() override; // nobody waits while the signs are held as they are

    void onCreate() override;
    static void describe(Describe<WaitTopPanelAnimationScenario>&);

private:
    Steplet doScenario();
    void onExecutionFinished(IScenarioItem* item);

    std::vector<Service<IScenarioItem>> items_;
};

}
