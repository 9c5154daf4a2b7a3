#include "lobby/scenarios/WaitTopPanelAnimationScenario.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"

namespace game {

DESCRIBE(WaitTopPanelAnimationScenario) { d.base<Scriptlet>().implements<IAwaitable>(); }

void WaitTopPanelAnimationScenario::onCreate() {
    SceneComponentProvider::registerComponent<WaitTopPanelAnimationScenario>(this);
}

Steplet WaitTopPanelAnimationScenario::execute() {
    return StepletRunner::immortalInstance()->runSteplet(doScenario());
}

Steplet WaitTopPanelAnimationScenario::doScenario() {
    auto signs = D::i<UIPanelItemsController>();
    if (signs && signs->isHeld()) items_.clear();
    for (auto& item : std::vector(items_))
        if (item && item->checkCondition()) {
            item->executionFinished.add({this, &WaitTopPanelAnimationScenario::onExecutionFinished});
            item->execute();
        }
    for (Ref<Scriptlet> self = this; self && !items_.empty();) { // the scene may end meanwhile
        co_yield nullptr;
        std::erase_if(items_, [](auto& item) { return !item; });
    }
}

void WaitTopPanelAnimationScenario::onExecutionFinished(IScenarioItem* item) {
    item->executionFinished.remove({this, &WaitTopPanelAnimationScenario::onExecutionFinished});
    std::erase_if(items_, [&](auto& one) { return one.get() == item; });
}

}
