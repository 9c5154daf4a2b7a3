#include "tools/acts/IslandJourneyAct.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/world/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IslandJourneyAct) { d.base<JourneyAct>(); }

Steplet IslandJourneyAct::go() {
    if (!S::di<IsoFieldController>()) {
        D::i<IGameSceneLoader>()->loadLobby();
        while (D::i<IGameSceneLoader>()->isLoading() || !S::di<IsoFieldController>()) co_yield nullptr;
        while (!S::di<IsoFieldController>()->isInitialized()) co_yield nullptr;
    }
    co_yield goOn();
}

}
