/*
 * Gathers the names of needed bundles, strikes out those already on the device and hands the rest
 * to the downloading scene.
 */
#include "app/bundles/download/UserDataBundleVerifier.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/download/AssetBundleDownloadOrder.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "core/ports/NeededBundles.h"
#include "data/entities/Player.h"

namespace game {

bool UserDataBundleVerifier::verify(SceneType returnTo) {
    auto names = NeededBundles::of(NeededBundles::forProgress);
    auto order = AssetBundleDownloadOrder::instance();
    // May yield an empty name, which the filter below removes.
    if (!order->toDownload.empty()) names.push_back(order->getBundleForHardLoadingOnLevel(Player::level()));
    auto bundles = CommonAssetBundleManager::instance();
    std::erase_if(names,
                  [&](auto& name) { return name.empty() || bundles->existsCurrentOrIncludedBundle(name); });
    // With nothing missing the scene isn't asked at all, and the result is false.
    return !names.empty() && DownloadingSceneController::instance()->runBundlesDownloading(names, returnTo);
}

}
