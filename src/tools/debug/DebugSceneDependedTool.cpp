/*
 * Loads a tool for its home scene, and turns it off when a load begins there. mustLoad_ says that
 * a loading is owed: init() and each return to the scene set it, and load() acts on it as soon as
 * the tool is active.
 */
#include "tools/debug/DebugSceneDependedTool.h"

#include "app/scenes/SceneLoaderManager.h"

namespace game {

DESCRIBE(DebugSceneDependedTool) { d.base<BaseDebugComponent>(); }

void DebugSceneDependedTool::init() {
    BaseDebugComponent::init();
    auto scenes = SceneLoaderManager::instance();
    initSceneName_ = scenes->currentSceneName();
    listen(scenes->sceneReadyToShow, {this, &DebugSceneDependedTool::onActiveSceneChanged});
    listen(scenes->tmpSceneLoadStart, {this, &DebugSceneDependedTool::onUnloadScene});
    mustLoad_ = true;
    load();
}

// A tab that was closed has ended the loading.
void DebugSceneDependedTool::onEnable() {
    BaseDebugComponent::onEnable();
    load();
}

void DebugSceneDependedTool::load() {
    if (mustLoad_ && isActive() && !loading_.isRunning()) loading_ = startSteplet(loadOnce());
}

Steplet DebugSceneDependedTool::loadOnce() {
    co_yield loadingSteplet();
    // Cleared only after the loading has ended, so one that was cut short starts again at the next
    // onEnable().
    mustLoad_ = false;
}

void DebugSceneDependedTool::onActiveSceneChanged() {
    bool isHome = SceneLoaderManager::instance()->currentSceneName() == initSceneName_;
    // Another scene doesn't cancel a loading that is still owed.
    mustLoad_ |= isHome;
    // Must come before load(), which needs the tool to be active.
    if (auto wrapper = node()->inParents<DraggableRectTransform>()) wrapper->node()->setActive(isHome);
    load();
}

void DebugSceneDependedTool::onUnloadScene(const std::string&, const std::string&) {
    if (SceneLoaderManager::instance()->currentSceneName() == initSceneName_) turnOff();
}

}
