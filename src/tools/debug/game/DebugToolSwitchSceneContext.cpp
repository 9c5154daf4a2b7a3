#include "tools/debug/game/DebugToolSwitchSceneContext.h"

#include "engine/scene/Scenes.h"
#include "ui/view/SceneContext.h"

namespace game {

DESCRIBE(DebugToolSwitchSceneContext) {
    d.base<BaseDebugComponent>();
    d.field("contextsList", &DebugToolSwitchSceneContext::contextsList);
    d.call("SwitchContext", &DebugToolSwitchSceneContext::switchContext);
}

void DebugToolSwitchSceneContext::updateList() {
    std::vector<std::string> names;
    for (auto& context : Scenes::findAll<SceneContext>(Inactive::Include))
        names.push_back(context->contextName);
    if (names == contextsList->options) return;
    contextsList->options = names;
    contextsList->setValue(names.empty() ? -1 : 0);
    contextsList->refresh();
}

void DebugToolSwitchSceneContext::switchContext() {
    if (!contextsList->chosen().empty()) SceneContext::setActiveContext(contextsList->chosen());
}

}
