/*
 * Runs a journey beside the acts' own frames: begin() checks and starts the steplet travel(),
 * which clears the way and then hands over to go(). While it runs, or while a failure is still
 * untold, reaching() stays endless. step() is where such a failure comes out as an Error.
 */
#include "tools/acts/JourneyAct.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/scene/Time.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/objects/IsoFieldController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(JourneyAct) { d.base<Act>(); }

std::string JourneyAct::obstacle() const {
    auto loader = D::i<IGameSceneLoader>();
    if (!loader || loader->isLoading()) return "the game is on its way to another scene";
    auto island = S::di<IsoFieldController>();
    auto level = S::di<FMInGameCycleController>();
    // An island counts once it is initialized, a level once it has started. With neither of them a
    // scene of the lobby's type is enough.
    bool isThere = island ? island->isInitialized()
                   : level
                       ? level->currentInGameState() >= InGameState::started
                       : SceneLoaderManager::activeSceneType() == SceneType::Lobby; // such as the night sky
    return isThere ? "" : "neither a level nor the island is there";
}

// check() comes first, so an act that can't be done throws before anything is stopped or closed.
// The act has to be held by a shared_ptr, or shared_from_this() throws.
void JourneyAct::begin() {
    check();
    way_ = StepletRunner::immortalInstance()->runSteplet(travel(shared_from_this()));
}

// The exchange empties failure_ while throwing, so the error is told once and reaching() can fall
// back to 0.
void JourneyAct::step(int) {
    if (!failure_.empty()) throw Error(std::exchange(failure_, ""));
}

Steplet JourneyAct::travel(std::shared_ptr<JourneyAct> act) {
    if (auto talk = ParlivoController::instance(); talk && talk->isConversationActive())
        talk->stopConversation();
    auto popups = D::i<IPopupManager>();
    // Closing one window may bring up the next, so it is asked again each frame. After ten seconds
    // go() begins even if a window is still open.
    for (double end = Time::unscaled() + 10; popups->isPopupOpenedOrOpening() && Time::unscaled() < end;) {
        // A window that is still opening may not be the active one yet; then a frame passes
        // without closing anything.
        if (auto popup = popups->activePopup()) popups->closePopup(popup);
        co_yield nullptr;
    }
    // go() may merely begin to load a scene, as the act for levels does, so the loader is waited
    // for afterwards.
    co_yield act->go();
    while (D::i<IGameSceneLoader>()->isLoading()) co_yield nullptr;
}

}
