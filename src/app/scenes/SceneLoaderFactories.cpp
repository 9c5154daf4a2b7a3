#include "app/scenes/SceneLoaderFactories.h"

#include "app/scenes/BackgroundsList.h"
#include "core/log/DebugConsole.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(CustomSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("sceneLoader", &CustomSceneLoaderFactory::sceneLoader);
    d.field("patience", &CustomSceneLoaderFactory::patience);
}
DESCRIBE(RandomSceneLoaderFactory) { d.base<SceneLoaderFactory>(); }
DESCRIBE(DarkModeSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("mainLoader", &DarkModeSceneLoaderFactory::mainLoader);
    d.field("patience", &DarkModeSceneLoaderFactory::patience);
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
    for (double end = Time::real() + patience; sceneLoader.isAsyncLoadingInProgress() && Time::real() < end;)
        co_yield nullptr;
    bool isThere = !sceneLoader.isAsyncLoadingInProgress();
    auto screen = isThere ? sceneLoader.asset<SceneLoader>() : Ref<SceneLoader>();
    callback(copy(screen ? screen : sceneLoaderBlueprint));
}

void RandomSceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    auto loader = copy(sceneLoaderBlueprint);
    if (loader) loader->backgroundNeeded.add(&RandomSceneLoaderFactory::setBackground);
    callback(loader);
}

void RandomSceneLoaderFactory::setBackground(const Ref<SceneLoader>& loader) {
    auto bundles = D::i<ILoadedBundles>();
    if (!bundles) return;
    bool isBundle = bool(bundles->getLoadedBundle(bundleName));
    auto& picture = BackgroundsList::instance()->getRandomBackground(isBundle);
    if (auto sprite = bundles->loadAssetFromBundle<Sprite>(picture)) loader->setBackground(sprite);
}

void DarkModeSceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    startSteplet(create(std::move(callback)));
}

Steplet DarkModeSceneLoaderFactory::create(Action<Ref<SceneLoader>> callback) {
    auto bundles = D::i<ILoadedBundles>();
    std::string name = mainLoader.assetBundleName;
    if (bundles && !bundles->getLoadedBundle(name)) {
        bundles->loadBundle(name);
        for (double end = Time::real() + patience; !bundles->getLoadedBundle(name) && Time::real() < end;)
            co_yield nullptr;
    }
    auto loader = copy(sceneLoaderBlueprint);
    if (loader) loader->backgroundNeeded.add({this, &DarkModeSceneLoaderFactory::setBackground});
    callback(loader);
}

void DarkModeSceneLoaderFactory::setBackground(const Ref<SceneLoader>& loader) const {
    auto bundles = D::i<ILoadedBundles>();
    auto picture = bundles ? bundles->loadAssetFromBundle<Sprite>(mainLoader, false) : nullptr;
    if (picture) loader->setBackground(picture);
}

void IngameHintSceneLoaderFactory::createSceneLoader(const std::string& sceneName,
                                                     Action<Ref<SceneLoader>> callback) {
    auto chosen = sceneName == ingameSceneName ? getRandomLoader() : sceneLoaderBlueprint;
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
    co_yield nullptr;
    Assets::unloadUnused();
}

}
