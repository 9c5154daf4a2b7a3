/*
 * Ties the camera's lock to the visible menu: showMenu() takes it, and an empty lock put in its
 * place by hideMenu() or onDisable() gives it back. The start of a scene's loading closes the
 * menu.
 */
#include "tools/debug/menu/LobbyToolsMenu.h"

#include "app/scenes/SceneLoaderManager.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"

namespace game {

DESCRIBE(LobbyToolsMenu) {
    d.base<DebugToolsList>();
    d.field("canvasBlueprint", &LobbyToolsMenu::canvasBlueprint);
    d.field("playerNameUpdater", &LobbyToolsMenu::playerNameUpdater);
}

void LobbyToolsMenu::onEnable() {
    DebugToolsList::onEnable();
    if (canvasBlueprint) canvasBlueprint->setActive(true);
    if (playerNameUpdater) playerNameUpdater->updateName();
    listen(SceneLoaderManager::instance()->sceneLoadStart, {this, &LobbyToolsMenu::onSceneLoadStart});
}

// For a menu that is disabled without being hidden first, which would otherwise keep the camera
// locked.
void LobbyToolsMenu::onDisable() { camera_ = {}; }

void LobbyToolsMenu::showMenu() {
    DebugToolsList::showMenu();
    if (auto camera = Scenes::find<CameraController>()) camera_ = camera->forbidCameraControl();
}

void LobbyToolsMenu::hideMenu() {
    if (canvasBlueprint) canvasBlueprint->setActive(false);
    DebugToolsList::hideMenu();
    camera_ = {};
}

}
