/*
 * Makes sure that the island is there before a derived act goes on. From elsewhere it loads the
 * lobby scene and waits frame by frame, first for the field and then for its initialization.
 */
#include "tools/acts/IslandJourneyAct.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IslandJourneyAct) { d.base<JourneyAct>(); }

// A level leads back to where it was begun, which may be the night sky.
Steplet IslandJourneyAct::go() {
    // On the island nothing is waited for, since JourneyAct::obstacle() already asks for an
    // initialized field.
    if (!S::di<IsoFieldController>()) {
        SceneLoaderManager::instance()->loadScene(
            ScenesContainer::instance()->getSceneDescription(SceneType::Lobby)->name());
        while (D::i<IGameSceneLoader>()->isLoading() || !S::di<IsoFieldController>()) co_yield nullptr;
        while (!S::di<IsoFieldController>()->isInitialized()) co_yield nullptr;
    }
    // Yielding goOn() makes its whole run a part of the journey.
    co_yield goOn();
}

}
