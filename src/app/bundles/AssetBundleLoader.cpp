/*
 * Runs a routine on the immortal runner that opens the bundles found on the device one after
 * another and calls back once at the end. With waiting, it looks again for the absent ones every
 * three seconds.
 */
#include "app/bundles/AssetBundleLoader.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "core/steplets/StepletRunner.h"

namespace game {

void AssetBundleLoader::load(Action<> loadCallback, bool markBundlesAsImmortal) {
    // The references are taken before the loading starts, so a change of scene in between can't
    // close a bundle that was just opened.
    for (auto& name : names_)
        if (markBundlesAsImmortal) CommonAssetBundleManager::instance()->forbidUnloadingOfBundle(name);
    StepletRunner::immortalInstance()->runSteplet(
        loadRequestedBundles(names_, waitForDownload_, std::move(loadCallback)));
}

Steplet AssetBundleLoader::loadRequestedBundles(std::vector<std::string> names, bool waitForDownload,
                                                Action<> loadCallback) {
    constexpr double secondsBetweenLooks = 3;
    auto bundles = CommonAssetBundleManager::instance();
    for (;;) {
        for (auto& name : names)
            if (!bundles->isBundleLoaded(name) && bundles->existsCurrentOrIncludedBundle(name))
                co_yield bundles->getBundleAsync(name);
        // What is here and can't be opened won't get better.
        std::erase_if(names, [&](auto& name) { return bundles->existsCurrentOrIncludedBundle(name); });
        // Without waiting one pass is enough: absent names are still in the list, and the callback
        // runs all the same.
        if (names.empty() || !waitForDownload) break;
        co_yield RealSeconds{secondsBetweenLooks};
    }
    if (loadCallback) loadCallback();
}

}
