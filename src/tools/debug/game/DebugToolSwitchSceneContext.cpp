/*
 * Keeps a drop-down filled with the names of the scene's contexts, checked every frame, and makes
 * the chosen one active on a press.
 */
#include "tools/debug/game/DebugToolSwitchSceneContext.h"

#include "core/ports/Toast.h"
#include "engine/scene/Scenes.h"
#include "tools/debug/ToolHand.h"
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
    // Only a changed set of names may touch the drop-down: this runs every frame, and resetting
    // the value each time would throw the user's choice back to the first entry. With no names the
    // value becomes -1.
    if (names != contextsList->options) {
        contextsList->options = names;
        contextsList->setValue(names.empty() ? -1 : 0);
        contextsList->refresh();
    }
    if (names.empty()) contextsList->setCaption("none here");
}

void DebugToolSwitchSceneContext::switchContext() {
    if (contextsList->chosen().empty()) {
        Toast::log("This scene has no parts that take turns.", Toast::LogLevel::Warning, 4);
        return;
    }
    ToolHand::tell(*this, "SwitchContext");
    SceneContext::setActiveContext(contextsList->chosen());
}

}
