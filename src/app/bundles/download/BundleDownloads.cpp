/*
 * Puts a pauser on the downloader's own node, which is where the downloader looks for pausers
 * before the first bundle and before each one.
 */
#include "app/bundles/download/BundleDownloads.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/download/ZQAssetBundleDownloadPauser.h"

namespace game {

DESCRIBE(BundleDownloads) { d.implements<IStartService>().creates<IStartService>(); }

void BundleDownloads::make() {
    AssetBundleDownloader::instance()->node()->add<ZQAssetBundleDownloadPauser>();
}

}
