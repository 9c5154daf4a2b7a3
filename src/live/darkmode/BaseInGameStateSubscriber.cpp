/*
 * Tells derived classes when a level they care about is loaded or won. Each scene that is ready
 * calls onSceneChanged(); for a level scene a steplet also waits for its controller.
 * inGameCycleController is set before isTargetLevel() is asked, so the answer may depend on it.
 */
#include "live/darkmode/BaseInGameStateSubscriber.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(BaseInGameStateSubscriber) { d.base<Scriptlet>(); }

void BaseInGameStateSubscriber::onStart() {
    if (auto scenes = SceneLoaderManager::instance())
        listen(scenes->sceneReadyToShow, {this, &BaseInGameStateSubscriber::onSceneLoaded});
    subscribe<LevelWon>({this, &BaseInGameStateSubscriber::onLevelWon});
}

void BaseInGameStateSubscriber::onSceneLoaded() {
    if (SceneLoaderManager::activeSceneType() == SceneType::InGame) startSteplet(subscribeOnInGameResults());
    onSceneChanged();
}

Steplet BaseInGameStateSubscriber::subscribeOnInGameResults() {
    // The controller and its level may come later than the scene, so this looks again until both
    // are there, and gives up when the level scene is left.
    while (SceneLoaderManager::activeSceneType() == SceneType::InGame) {
        inGameCycleController = S::di<BaseInGameCycleController>();
        if (inGameCycleController && inGameCycleController->currentLvl()) {
            if (isTargetLevel()) onInGameLoaded();
            co_return;
        }
        co_yield nullptr;
    }
}

void BaseInGameStateSubscriber::onLevelWon(const LevelWon&) {
    // Fetched afresh, so a win doesn't depend on the waiting steplet having finished.
    inGameCycleController = S::di<BaseInGameCycleController>();
    if (inGameCycleController && inGameCycleController->currentLvl() && isTargetLevel()) onInGameWin();
}

}
