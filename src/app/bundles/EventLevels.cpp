/*
 * Opens the bundle with its dependencies, takes the level pack out of it and lasts until the pack
 * has unpacked.
 */
#include "app/bundles/EventLevels.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "engine/base/Awaited.h"
#include "models/config/BundledLevelsPack.h"

namespace game {

Steplet EventLevels::unpack(std::string bundle) {
    co_yield CommonAssetBundleManager::instance()->loadingBundleWithDeps(bundle);
    auto pack = CommonAssetBundleManager::instance()->loadAssetFromBundle<BundledLevelsPack>(
        {"", BundledLevelsPack::path, bundle});
    if (!pack) co_return;
    Awaited<> unpacking;
    // Has to come before unpackAsync(), or a completion that follows at once would be missed.
    pack->onUnpackComplete.add(unpacking);
    pack->unpackAsync();
    co_yield unpacking;
}

}
