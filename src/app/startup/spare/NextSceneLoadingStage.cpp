/*
 * Looks a scene up by its tag, asks for it to be loaded and finishes on the next scene load that
 * is reported. An unknown tag fails the stage.
 */
#include "app/startup/spare/NextSceneLoadingStage.h"

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/Events.h"
#include "core/eventbus/GameEvents.h"

namespace game {

DESCRIBE(NextSceneLoadingStage) {
    d.base<LoadingStage>();
    d.field("nextSceneTag", &NextSceneLoadingStage::nextSceneTag);
    d.field("sceneLoaderFactory", &NextSceneLoadingStage::sceneLoaderFactory);
}

void NextSceneLoadingStage::startStage() {
    notify(PlayPressed());
    auto scene = ScenesContainer::instance()->getSceneDescriptionByTag(nextSceneTag);
    if (!scene) return stageFailed.raise("game_damaged");
    // Subscribed before loading is asked for, so that even an immediate load is heard.
    Scenes::loaded.add({this, &NextSceneLoadingStage::onSceneLoaded});
    SceneLoaderManager::instance()->loadScene(scene->name(), false, {}, sceneLoaderFactory);
}

void NextSceneLoadingStage::onSceneLoaded() {
    // Otherwise later scene loads would finish this stage again.
    Scenes::loaded.remove({this, &NextSceneLoadingStage::onSceneLoaded});
    stageFinished.raise();
}

}
