/*
 * Makes copies of the blueprint and fits each with a handler that sets the picture when
 * backgroundNeeded is raised. One factory answers at once and takes a picture from
 * BackgroundsList; the other runs a steplet that first tries to get the bundle of its picture.
 * Where the bundle service or the sprite is missing, the handler does nothing, so the copy stays
 * as the blueprint made it.
 */
#include "app/scenes/SceneLoaderFactories.h"

#include "app/scenes/BackgroundsList.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(RandomSceneLoaderFactory) { d.base<SceneLoaderFactory>(); }
DESCRIBE(DarkModeSceneLoaderFactory) {
    d.base<SceneLoaderFactory>();
    d.field("mainLoader", &DarkModeSceneLoaderFactory::mainLoader);
    d.field("patience", &DarkModeSceneLoaderFactory::patience);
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
    // The flag tells the list whether the bundle is loaded already; nothing here waits for it.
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
        // Looks again each frame. With a patience of 2 and a start at 10.0, the wait ends at the
        // first frame from 12.0 on, bundle or not, and the callback still comes.
        for (double end = Time::unscaled() + patience;
             !bundles->getLoadedBundle(name) && Time::unscaled() < end;)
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

}
