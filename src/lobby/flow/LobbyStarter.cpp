#include "lobby/flow/LobbyStarter.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/flow/camera/LobbyMapController.h"

namespace game {

DESCRIBE(LobbyStarter) { d.base<Scriptlet>(); }

void LobbyStarter::onStart() { startSteplet(start()); }

Steplet LobbyStarter::start() {
    auto map = S::di<LobbyMapController>();
    while (!map->isInitialized() || !map->isVisibleLoaded()) co_yield nullptr;
    S::di<CameraController>()->init();
}

}
