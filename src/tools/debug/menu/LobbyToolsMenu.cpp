#include "tools/debug/menu/LobbyToolsMenu.h"

#include "engine/scene/Scenes.h"
#include "lobby/flow/camera/CameraController.h"

namespace game {

DESCRIBE(LobbyToolsMenu) {
    d.base<DebugToolsList>();
    d.field("canvasBlueprint", &LobbyToolsMenu::canvasBlueprint);
}

void LobbyToolsMenu::onEnable() {
    DebugToolsList::onEnable();
    if (canvasBlueprint) canvasBlueprint->setActive(true);
}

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
