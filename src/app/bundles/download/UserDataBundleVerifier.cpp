#include "app/bundles/download/UserDataBundleVerifier.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "core/ports/NeededBundles.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

bool UserDataBundleVerifier::verify(SceneType returnTo) {
    auto names = NeededBundles::all();
    auto levels = RuxaLevelManager::instance();
    std::string ofLevel =
        levels ? AssetBundleDownloader::instance()->getBundleForHardLoadingOnLevel(levels->getUserLevel())
               : "";
    if (!ofLevel.empty()) names.push_back(ofLevel);
    return DownloadingSceneController::instance()->runBundlesDownloading(names, returnTo);
}

}
