#include "ui/popups/AssetBundlePopupFactory.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"

namespace game {

namespace {

// The last value is the template, or absent.
Steplet load(PathAndBundleNamePair link) {
    Ref<SceneNode> blueprint;
    if (auto bundles = D::i<ILoadedBundles>(); bundles && !link.fullPath.empty()) {
        Steplet loading = bundles->loadAssetFromBundleAsync(link, Type::of<SceneNode>());
        co_yield loading;
        if (loading.current().is<Ref<Object>>())
            blueprint = loading.current().as<Ref<Object>>().as<SceneNode>();
    }
    co_yield blueprint;
}

}

DESCRIBE(AssetBundlePopupFactory) {
    d.base<ResourcesPopupFactory>();
    d.field("preloadedPopups", &AssetBundlePopupFactory::preloadedPopups);
}
DESCRIBE(SpecificAssetBundlePopupFactory) {
    d.base<ResourcesPopupFactory>();
    d.field("bundleName", &SpecificAssetBundlePopupFactory::bundleName);
    d.field("path", &SpecificAssetBundlePopupFactory::path);
}

Steplet AssetBundlePopupFactory::preload() {
    while (!D::i<ILoadedBundles>()) co_yield nullptr;
    for (auto& name : preloadedPopups) {
        Steplet loading = loadFromBundle(name);
        co_yield loading;
        preloaded_[name] = loading.current().as<Ref<SceneNode>>();
    }
}

Steplet AssetBundlePopupFactory::loadFromBundle(std::string name) {
    return load(PopupsList::instance()->getInfoByName(name).link);
}

Steplet AssetBundlePopupFactory::loadAsset(std::string name) {
    if (std::ranges::count(preloadedPopups, name) && D::i<ILoadedBundles>()) {
        while (!preloaded_.contains(name)) co_yield nullptr;
        co_yield preloaded_[name];
        co_return;
    }
    Steplet loading = D::i<ILoadedBundles>() ? loadFromBundle(name)
                                             : ResourcesPopupFactory::loadAsset(name); // before it is there
    co_yield loading;
    Value blueprint = loading.current();
    co_yield blueprint;
}

Steplet SpecificAssetBundlePopupFactory::loadAsset(std::string) { return load({path, path, bundleName}); }

}
