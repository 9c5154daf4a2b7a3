/*
 * Two routines hold the downloads back, looking once in each frame whether the player has won
 * enough levels or the download is forced. As the level is read anew each time, a profile that
 * loads late is noticed too.
 */
#include "app/bundles/download/ZQAssetBundleDownloadPauser.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"

namespace game {

DESCRIBE(AssetBundleDownloadPauser) { d.base<Scriptlet>(); }
DESCRIBE(ZQAssetBundleDownloadPauser) { d.base<AssetBundleDownloadPauser>(); }

// 0 as long as the profile isn't loaded.
static int maximalWonLevel() {
    auto profile = D::i<UserProfileController>();
    return profile && profile->isInitialized() ? profile->userProfile()->maximalWonLevel() : 0;
}

Steplet ZQAssetBundleDownloadPauser::pauseBeforeStart() {
    while (maximalWonLevel() < levelsBeforeStart && downloader_->downloadForcedUpToIndex() < 0)
        co_yield nullptr;
}

Steplet ZQAssetBundleDownloadPauser::pauseInProcess(int index, AssetBundleDownloadInfo info) {
    // The bundle at index 3 goes ahead early once the forced index is 3 or more.
    while (maximalWonLevel() < info.softDownloadAt && downloader_->downloadForcedUpToIndex() < index)
        co_yield nullptr;
}

}
