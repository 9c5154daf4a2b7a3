/*
 * Takes a hold on one bundle in the manager and gives it back in onDestroy(); referenceAdded_
 * tells whether it is held now.
 */
#include "app/bundles/spare/AssetBundleKeeper.h"

#include "app/bundles/CommonAssetBundleManager.h"

namespace game {

DESCRIBE(AssetBundleKeeper) {
    d.base<Scriptlet>();
    d.field("assetBundleName", &AssetBundleKeeper::assetBundleName);
}

void AssetBundleKeeper::setup(std::string bundleName) {
    // A new name while the hold lasts would make onDestroy() release a bundle other than the one
    // held.
    if (referenceAdded_) throw Error("One should not setup AssetBundleKeeper after adding immortal ref");
    assetBundleName = std::move(bundleName);
    tryKeepBundle();
}

void AssetBundleKeeper::tryKeepBundle() {
    // The name is tested first, so an empty one leaves the flag unset and a later setup() still
    // works.
    if (assetBundleName.empty() || std::exchange(referenceAdded_, true)) return;
    CommonAssetBundleManager::instance()->forbidUnloadingOfBundle(assetBundleName);
}

void AssetBundleKeeper::onDestroy() {
    auto manager = CommonAssetBundleManager::instance();
    if (std::exchange(referenceAdded_, false) && manager) manager->removeFromImmortalBundles(assetBundleName);
}

}
