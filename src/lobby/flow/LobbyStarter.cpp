/*
 * Holds the loader while the map gets ready, then wakes the fogs, the camera and the idles in this
 * order before letting go.
 */
#include "lobby/flow/LobbyStarter.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/flow/camera/LobbyMapController.h"
#include "lobby/flow/life/IsoIdleManager.h"
#include "lobby/world/fog/FogOfWarManager.h"

namespace game {

DESCRIBE(LobbyStarter) { d.base<Scriptlet>(); }

void LobbyStarter::onStart() { startSteplet(start()); }

Steplet LobbyStarter::start() {
    auto scenes = SceneLoaderManager::instance();
    // Remembered, so that the loader is released only if it was held here.
    bool isHidden = scenes && scenes->isLoading();
    if (isHidden) scenes->holdLoader();
    auto map = S::di<LobbyMapController>();
    while (!map->isInitialized() || !map->isVisibleLoaded()) co_yield nullptr;
    if (auto fogs = S::di<FogOfWarManager>()) fogs->init();
    // The map and the camera must be in the scene; fogs and idles may be missing.
    S::di<CameraController>()->init();
    if (auto idles = S::di<IsoIdleManager>()) idles->init();
    if (isHidden) co_yield scenes->stopHoldingLoader();
}

}
