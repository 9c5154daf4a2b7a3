/*
 * Raises a flag when the first step of a level ends. It waits until SceneLoaderManager exists,
 * then on each loaded InGame scene listens to the level's finishStepEvent.
 */
#include "tools/debug/level/DamageChecker.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(DamageChecker) { d.base<BaseDebugTool>(); }

void DamageChecker::onStart() { startSteplet(waitForScenes()); }

Steplet DamageChecker::waitForScenes() {
    while (!SceneLoaderManager::instance()) co_yield nullptr;
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &DamageChecker::onSceneLoaded});
}

void DamageChecker::onSceneLoaded() {
    if (SceneLoaderManager::activeSceneType() != SceneType::InGame) return;
    level_ = S::di<FMInGameCycleController>();
    if (level_) level_->finishStepEvent.add({this, &DamageChecker::onFinishStep});
}

void DamageChecker::onFinishStep(UserIntervention) {
    // One step is enough, so it stops listening; the next level loaded subscribes anew. The flag
    // stays up until cure is called.
    level_->finishStepEvent.remove({this, &DamageChecker::onFinishStep});
    damage();
}

}
