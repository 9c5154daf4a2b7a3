#include "dialogue/database/AssetBundleManager.h"

namespace game {

void AssetBundleManager::registerAssetBundle(const Ref<Bundle>& bundle) {
    if (bundle && std::ranges::find(bundles_, bundle) == bundles_.end()) bundles_.push_back(bundle);
}

}
