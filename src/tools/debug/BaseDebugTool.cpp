/*
 * Runs a tool's stored work, and tells the provider, if there is one, when it starts and when it
 * ends.
 */
#include "tools/debug/BaseDebugTool.h"

#include "tools/debug/DebugToolsProvider.h"

namespace game {

DESCRIBE(BaseDebugTool) { d.base<BaseDebugComponent>(); }

void BaseDebugTool::activateTool(Action<> work) {
    currentActivateAction = std::move(work);
    activateTool();
}

void BaseDebugTool::activateTool() {
    // Told before the work, which may complete at once: onToolUsed() compares with the tool set
    // here.
    if (auto provider = toolsProvider()) provider->onToolActivated(this);
    toolAction();
}

void BaseDebugTool::completeAction() {
    if (auto provider = toolsProvider()) provider->onToolUsed(this);
}

}
