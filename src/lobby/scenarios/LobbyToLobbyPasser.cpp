/*
 * Carries a few facts from one scene to the next and, through the device's prefs, from one run to
 * the next. When a scene starts loading, it notes whether the scene being left is a lobby. The
 * name of the last single event bypasses the object and lives in Prefs alone.
 */
#include "lobby/scenarios/LobbyToLobbyPasser.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(LobbyToLobbyPasser) { d.implements<IStartService>().creates<IStartService>(); }

std::shared_ptr<LobbyToLobbyPasser> LobbyToLobbyPasser::instance() {
    auto passer = D::i<LobbyToLobbyPasser>();
    return passer ? passer->shared_from_this() : nullptr;
}

void LobbyToLobbyPasser::make() {
    ComponentProvider::registerComponent<LobbyToLobbyPasser>(shared_from_this());
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.add({this, &LobbyToLobbyPasser::onSceneLoadStart});
}

void LobbyToLobbyPasser::onSceneLoadStart() {
    // This has to be read before the scenes change, while the active one is still the old one.
    fromQuestScene = SceneLoaderManager::activeSceneType() == SceneType::Lobby;
}

std::string LobbyToLobbyPasser::activeSingleEventName() { return Prefs::getText(lastActiveSingleEventName); }
void LobbyToLobbyPasser::setActiveSingleEventName(const std::string& name) {
    Prefs::setText(lastActiveSingleEventName, name);
    Prefs::save();
}

}
