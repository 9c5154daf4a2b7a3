/*
 * Finds the blueprint for a change and passes it to copy of the base class. Two of the factories
 * load theirs in a steplet first, so their callback may come frames later; the hint kind answers
 * at once. They differ when there is no screen to copy: CustomSceneLoaderFactory falls back to
 * sceneLoaderBlueprint, while ResourceSceneLoaderFactory gives the callback nothing.
 */
#include "app/scenes/spare/SceneLoaderFactories.h"

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(CustomSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("sceneLoader", &CustomSceneLoaderFactory::sceneLoader);
    d.field("patience", &CustomSceneLoaderFactory::patience);
}
DESCRIBE(IngameHintSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("ingameSceneName", &IngameHintSceneLoaderFactory::ingameSceneName);
    d.field("ingameLoaderBlueprints", &IngameHintSceneLoaderFactory::ingameLoaderBlueprints);
}
DESCRIBE(ResourceSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("sceneLoaderBlueprintName", &ResourceSceneLoaderFactory::sceneLoaderBlueprintName);
}

void CustomSceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    startSteplet(create(std::move(callback)));
}

Steplet CustomSceneLoaderFactory::create(Action<Ref<SceneLoader>> callback) {
    sceneLoader.loadAssetAsync();
    // The deadline keeps a slow bundle from holding up the change: with a patience of 2, a load
    // still running 2 seconds later is no longer waited for.
    for (double end = Time::real() + patience; sceneLoader.isAsyncLoadingInProgress() && Time::real() < end;)
        co_yield nullptr;
    // Asked again because the loop ends for either reason; the asset is only fetched once loading
    // is over.
    bool isThere = !sceneLoader.isAsyncLoadingInProgress();
    auto screen = isThere ? sceneLoader.asset<SceneLoader>() : Ref<SceneLoader>();
    callback(copy(screen ? screen : sceneLoaderBlueprint));
}

void IngameHintSceneLoaderFactory::createSceneLoader(const std::string& sceneName,
                                                     Action<Ref<SceneLoader>> callback) {
    auto chosen = sceneName == ingameSceneName ? getRandomLoader() : sceneLoaderBlueprint;
    // An empty entry in the list falls back to the usual screen, too.
    callback(copy(chosen ? chosen : sceneLoaderBlueprint));
}

Ref<SceneLoader> IngameHintSceneLoaderFactory::getRandomLoader() const {
    static Random chance; // not that of the levels
    int count = int(ingameLoaderBlueprints.size());
    return count ? ingameLoaderBlueprints[size_t(chance.range(0, count))] : sceneLoaderBlueprint;
}

void ResourceSceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    startSteplet(create(std::move(callback)));
}

Steplet ResourceSceneLoaderFactory::create(Action<Ref<SceneLoader>> callback) {
    AssetLoad load = Assets::loadAsync(sceneLoaderBlueprintName);
    co_yield load;
    callback(copy(load.result<SceneLoader>()));
}

void ResourceSceneLoaderFactory::onDestroyed(Ref<SceneLoader> loader) {
    SceneLoaderFactory::onDestroyed(loader);
    startSteplet(cleanUp());
}

Steplet ResourceSceneLoaderFactory::cleanUp() {
    // Lets a frame pass after the node was destroyed, so that its assets can count as unused.
    co_yield nullptr;
    Assets::unloadUnused();
}

}
