#include "tools/debug/BaseDebugComponent.h"

#include "core/log/DebugModel.h"
#include "tools/debug/DebugToolsManager.h"
#include "tools/debug/DebugToolsProvider.h"

namespace game {

DESCRIBE(BaseDebugComponent) { d.base<Scriptlet>(); }

Ref<DebugToolsProvider> BaseDebugComponent::toolsProvider() {
    return toolsProvider_.as<DebugToolsProvider>();
}
Ref<DebugToolsManager> BaseDebugComponent::debugToolsManager() {
    return debugToolsManager_.as<DebugToolsManager>();
}

// Anew with each opening of a tab: one that was closed meanwhile has ended it.
void BaseDebugComponent::onEnable() {
    if (!isInitialized_) startSteplet(pass());
}

Steplet BaseDebugComponent::pass() {
    co_yield nullptr;
    if (DebugModel::allowDebugTools) {
        isInitialized_ = true;
        init();
    } else {
        destroy(node());
    }
}

}
