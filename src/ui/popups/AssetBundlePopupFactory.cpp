/*
 * Supplies popup templates from bundles to the base factory, which asks for them through
 * loadAsset. One factory finds the bundle by the popup's name in PopupsList and loads some
 * templates ahead, from onStart on; the other has a fixed path and bundle. Each steplet returned
 * here ends with the template, or an absent one, as its last value.
 */
#include "ui/popups/AssetBundlePopupFactory.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"

namespace game {

namespace {

// Yields an absent template, so that the reader of the last value finds the right type here too.
Steplet nothing() { co_yield Ref<SceneNode>(); }

// The last value is the template, or absent. No routine stands between: each would cost the player a frame.
Steplet load(const PathAndBundleNamePair& link) {
    auto bundles = D::i<ILoadedBundles>();
    return bundles && !link.fullPath.empty() ? bundles->loadAssetFromBundleAsync(link, Type::of<SceneNode>())
                                             : nothing();
}

}

DESCRIBE(AssetBundlePopupFactory) {
    d.base<ResourcesPopupFactory>();
    d.field("preloadedPopups", &AssetBundlePopupFactory::preloadedPopups).tag("names", "popups");
}
DESCRIBE(SpecificAssetBundlePopupFactory) {
    d.base<ResourcesPopupFactory>();
    d.field("bundleName", &SpecificAssetBundlePopupFactory::bundleName);
    d.field("path", &SpecificAssetBundlePopupFactory::path);
}

Steplet AssetBundlePopupFactory::preload() {
    while (!D::i<ILoadedBundles>()) co_yield nullptr;
    // One after the other, in the order of the list. The steplet stays in a variable because its
    // last value is read after it has ended.
    for (auto& name : preloadedPopups) {
        Steplet loading = loadFromBundle(name);
        co_yield loading;
        // An absent template is stored as well: waitForPreloaded looks for the key, and would
        // otherwise wait forever after a failed load.
        preloaded_[name] = loading.current().as<Ref<SceneNode>>();
    }
}

Steplet AssetBundlePopupFactory::loadFromBundle(std::string name) {
    return load(PopupsList::instance()->getInfoByName(name).link);
}

Steplet AssetBundlePopupFactory::loadAsset(std::string name) {
    if (!D::i<ILoadedBundles>()) return ResourcesPopupFactory::loadAsset(name); // before it is there
    // A name on the preload list waits for that load instead of starting a second one.
    return std::ranges::count(preloadedPopups, name) ? waitForPreloaded(name) : loadFromBundle(name);
}

Steplet AssetBundlePopupFactory::waitForPreloaded(std::string name) {
    while (!preloaded_.contains(name)) co_yield nullptr;
    co_yield preloaded_[name];
}

Steplet SpecificAssetBundlePopupFactory::loadAsset(std::string) { return load({path, path, bundleName}); }

}
