/*
 * Puts the panel's sign where the current scene has room for it and handles the keys of the panel
 * and the quick menu. It all happens in onFrame(), which stops before the keys when the sign is
 * hidden: while a scene loads, or outside of lobby and level.
 */
#include "tools/debug/ToolsCorner.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Input.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "live/darkmode/DarkModeController.h"
#include "tools/debug/DebugToolsManager.h"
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
    bool isLevel = scene == SceneType::InGame;
    bool isShown = (isLevel || scene == SceneType::Lobby) && !SceneLoaderManager::instance()->isLoading();
    sign->node()->setActive(isShown);
    auto passer = LobbyToInGamePasser::instance();
    // Set before the early return below, so it is kept up to date even while the sign is hidden.
    back->setActive(isLevel && passer && passer->isEditor);
    if (!isShown) return;
    Vec2 corner = isLevel ? Vec2(0, 0) : Vec2(0.5f, 1);
    bool isSky = SceneLoaderManager::instance()->currentSceneName() == DarkModeController::sceneName;
    // Offsets from the anchor: (32, 32) from the corner (0, 0) in a level, (0, -34) from the
    // middle of the edge y = 1 in the lobby, and (-230, -34) in the dark mode scene.
    Vec2 place = isLevel ? Vec2(32, 32) : Vec2(isSky ? -230 : 0, -34); // beside the constellation's name
    // Runs each frame, so the sign is touched only when its place differs.
    if (sign->anchorMin() != corner || sign->anchoredPosition() != place) {
        sign->setAnchorMin(corner);
        sign->setAnchorMax(corner);
        sign->setAnchoredPosition(place);
    }
    if (Input::keyWentDown(Key::F1)) {
        // A panel that doesn't exist yet and one that is hidden both lead to the activator.
        if (auto panel = debugToolsManager(); panel && panel->isShown())
            panel->hide();
        else
            activator->activateTools();
    }
    if (auto menus = toolsProvider(); menus && Input::keyWentDown(Key::F2)) {
        if (menus->isMenuShown()) return menus->onCloseMenu();
        menus->node()->setActive(true);
        menus->activateTools();
    }
}

}
