/*
 * Builds the panel for the scene in which it is opened: each provider below its node that names
 * this scene adds its tool to the tab of its category. The first tab is then opened and the view
 * arranged. The start of the next scene load destroys the whole node.
 */
#include "tools/debug/DebugToolsManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "engine/base/Text.h"
#include "tools/debug/AbstractDebugToolProvider.h"

namespace game {

DESCRIBE(DebugToolsManager) {
    d.base<BaseDebugComponent>();
    d.field("debugToolsView", &DebugToolsManager::debugToolsView);
    d.call("Show", &DebugToolsManager::show);
    d.call("Hide", &DebugToolsManager::hide);
}

void DebugToolsManager::activateTools() {
    auto scenes = SceneLoaderManager::instance();
    listen(scenes->sceneLoadStart, {this, &DebugToolsManager::onSceneStartLoading});
    std::string sceneName = Text::lower(scenes->currentSceneName());
    for (auto& provider : node()->allInChildren<AbstractDebugToolProvider>(Inactive::Include)) {
        // Case doesn't matter, and a provider that names no scene fits none.
        auto fits = [&](const std::string& name) { return Text::lower(name) == sceneName; };
        if (!std::ranges::any_of(provider->getRequiredScenes(), fits)) continue;
        auto blueprint = provider->getToolBlueprint();
        // The blueprint is checked first, so a provider without one doesn't ask for a tab.
        if (auto tab = blueprint ? debugToolsView->addTab(provider->getToolCategory()) : nullptr)
            tab->addTool(blueprint);
    }
    if (auto& tabs = debugToolsView->toolTabs(); !tabs.empty()) tabs[0]->openTab();
    debugToolsView->arrange();
}

void DebugToolsManager::onSceneStartLoading(const std::string&) { destroy(node()); }

}
