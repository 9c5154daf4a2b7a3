/*
 * Goes over the same names twice in one routine, with the flag and the callback between the two
 * passes.
 */
#include "app/bundles/RuxaAssetBundleLoader.h"

#include "app/bundles/AssetBundleLoader.h"
#include "core/steplets/StepletRunner.h"

namespace game {

void RuxaAssetBundleLoader::load(Action<> loadCallback, bool) {
    existingBundlesLoaded_ = false;
    StepletRunner::immortalInstance()->runSteplet(loading(std::move(loadCallback)));
}

Steplet RuxaAssetBundleLoader::loading(Action<> loadCallback) {
    co_yield AssetBundleLoader::loadRequestedBundles(names_, false);
    // Set before the callback, so that code called from it already finds existingBundlesLoaded()
    // true.
    existingBundlesLoaded_ = true;
    if (loadCallback) loadCallback();
    co_yield AssetBundleLoader::loadRequestedBundles(names_, true);
}

}
