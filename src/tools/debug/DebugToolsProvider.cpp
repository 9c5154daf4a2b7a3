/*
 * Picks the quick menu for the kind of the active scene, and keeps track of the tool at work.
 * init() puts the provider into the static through which tools and menus find it. Tools report
 * their start and end here, and the end goes on to the open menu.
 */
#include "tools/debug/DebugToolsProvider.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(DebugToolsProvider::ToolSelector) {
    d.field("sceneName", &DebugToolsProvider::ToolSelector::sceneName);
    d.field("toolsList", &DebugToolsProvider::ToolSelector::toolsList);
}
DESCRIBE(DebugToolsProvider) {
    d.base<BaseDebugComponent>();
    d.field("toolSelector", &DebugToolsProvider::toolSelector);
    d.call("ActivateTools", &DebugToolsProvider::activateTools);
}

void DebugToolsProvider::init() {
    if (!node()->parent()) node()->keepAcrossScenes();
    toolsProvider_ = this;
}

void DebugToolsProvider::activateTools() {
    if (auto old = std::exchange(currentActiveToolsList_, {})) old->hideMenu();
    auto& kinds = Type::of<SceneType>();
    auto kind = int64_t(SceneLoaderManager::activeSceneType());
    auto value = std::ranges::find(kinds.values(), kind);
    // The values and their names run in parallel, so the index of one finds the other;
    // toolSelector is searched by that name.
    std::string name =
        value == kinds.values().end() ? "" : kinds.valueNames()[size_t(value - kinds.values().begin())];
    auto menu = std::ranges::find(toolSelector, name, &ToolSelector::sceneName);
    if (menu == toolSelector.end()) return;
    currentActiveToolsList_ = menu->toolsList;
    currentActiveToolsList_->showMenu();
}

void DebugToolsProvider::onCloseMenu() {
    // Closing hides the open menu; with none open, the provider's own node is switched off.
    if (auto menu = std::exchange(currentActiveToolsList_, {}))
        menu->hideMenu();
    else
        node()->setActive(false);
}

void DebugToolsProvider::onToolUsed(const Ref<BaseDebugTool>& tool) {
    // A mismatch is only logged: the menu is told and the tool forgotten all the same.
    if (currentActiveTool_ && currentActiveTool_ != tool)
        DebugConsole::log("completed tool is not the same, that was activated", LogType::Error);
    if (currentActiveToolsList_) currentActiveToolsList_->onToolUsed();
    currentActiveTool_ = nullptr;
}

}
