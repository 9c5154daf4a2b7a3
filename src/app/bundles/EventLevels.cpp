#include "app/bundles/EventLevels.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "models/config/BundledLevelsPack.h"

namespace game {

Steplet EventLevels::unpack(std::string bundle) {
    co_yield CommonAssetBundleManager::instance()->loadingBundleWithDeps(bundle);
    auto pack = CommonAssetBundleManager::instance()->loadAssetFromBundle<BundledLevelsPack>(
        {"", BundledLevelsPack::path, bundle});
    if (!pack) co_return;
    auto isDone = std::make_shared<bool>(false);
    pack->onUnpackComplete.add([isDone](bool) { *isDone = true; });
    pack->unpackAsync();
    while (!*isDone) co_yield nullptr;
}

}
