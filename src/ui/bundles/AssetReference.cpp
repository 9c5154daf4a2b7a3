#include "ui/bundles/AssetReference.h"

#include "engine/assets/Bundle.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(AssetReference) { d.field("pathToAsset", &AssetReference::pathToAsset); }

void AssetReference::load() {
    if (asset_ || isLoading_ || isEmpty()) return;
    if (auto bundle = Bundle::named(pathToAsset.assetBundleName)) asset_ = bundle->load(pathToAsset.fullPath);
}

Steplet AssetReference::loadAssetAsyncSteplet() {
    auto bundle = Bundle::named(pathToAsset.assetBundleName);
    if (asset_ || isEmpty() || !bundle) co_return;
    isLoading_ = true;
    AssetLoad load = bundle->loadAsync(pathToAsset.fullPath);
    co_yield load;
    isLoading_ = false;
    asset_ = load.result();
}

}
