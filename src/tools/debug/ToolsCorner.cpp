#include "tools/debug/ToolsCorner.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Input.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "tools/debug/DebugToolsProvider.h"

namespace game {

DESCRIBE(ToolsCorner) {
    d.base<BaseDebugComponent>();
    d.field("activator", &ToolsCorner::activator);
    d.field("sign", &ToolsCorner::sign);
    d.field("back", &ToolsCorner::back);
    d.call("GoBack", &ToolsCorner::goBack);
}

void ToolsCorner::goBack() { D::i<IGameSceneLoader>()->loadLobby(); }

void ToolsCorner::onFrame() {
    SceneType scene = SceneLoaderManager::activeSceneType();
    bool isLevel = scene == SceneType::InGame, isShown = isLevel || scene == SceneType::Lobby;
    sign->node()->setActive(isShown);
    auto passer = LobbyToInGamePasser::instance();
    back->setActive(isLevel && passer && passer->isEditor);
    if (!isShown) return;
    Vec2 corner = isLevel ? Vec2(0, 0) : Vec2(0.5f, 1);
    if (sign->anchorMin() != corner) {
        sign->setAnchorMin(corner);
        sign->setAnchorMax(corner);
        sign->setAnchoredPosition(isLevel ? Vec2(32, 32) : Vec2(0, -34));
    }
    if (Input::keyWentDown(Key::F1)) activator->activateTools();
    if (auto menus = toolsProvider(); menus && Input::keyWentDown(Key::F2)) {
        menus->node()->setActive(true);
        menus->activateTools();
    }
}

}
