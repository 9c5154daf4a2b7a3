#include "tools/debug/DebugSceneDependedTool.h"

#include "app/scenes/SceneLoaderManager.h"

namespace game {

DESCRIBE(DebugSceneDependedTool) { d.base<BaseDebugComponent>(); }

void DebugSceneDependedTool::init() {
    BaseDebugComponent::init();
    auto scenes = SceneLoaderManager::instance();
    initSceneName_ = scenes->currentSceneName();
    scenes->sceneReadyToShow.add({this, &DebugSceneDependedTool::onActiveSceneChanged});
    scenes->tmpSceneLoadStart.add({this, &DebugSceneDependedTool::onUnloadScene});
    startSteplet(loadingSteplet());
}

void DebugSceneDependedTool::onActiveSceneChanged() {
    bool isHome = SceneLoaderManager::instance()->currentSceneName() == initSceneName_;
    if (auto wrapper = node()->inParents<DraggableRectTransform>()) wrapper->node()->setActive(isHome);
    if (isHome) startSteplet(loadingSteplet());
}

void DebugSceneDependedTool::onUnloadScene(const std::string&, const std::string&) {
    if (SceneLoaderManager::instance()->currentSceneName() == initSceneName_) turnOff();
}

void DebugSceneDependedTool::onDestroy() {
    auto scenes = SceneLoaderManager::instance();
    if (!scenes) return;
    scenes->sceneReadyToShow.remove({this, &DebugSceneDependedTool::onActiveSceneChanged});
    scenes->tmpSceneLoadStart.remove({this, &DebugSceneDependedTool::onUnloadScene});
}

}
