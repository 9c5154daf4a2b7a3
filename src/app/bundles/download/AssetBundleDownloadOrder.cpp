/*
 * Describes the fetch list and answers two questions about it, both by walking it from the front.
 */
#include "app/bundles/download/AssetBundleDownloadOrder.h"

#include "app/bundles/BundleNames.h"

namespace game {

DESCRIBE(AssetBundleDownloadInfo) {
    d.field("bundleName", &AssetBundleDownloadInfo::bundleName);
    d.field("packedBundles", &AssetBundleDownloadInfo::packedBundles);
    d.field("assetPack", &AssetBundleDownloadInfo::assetPack);
    d.field("softDownloadAt", &AssetBundleDownloadInfo::softDownloadAt);
    d.field("hardDownloadAt", &AssetBundleDownloadInfo::hardDownloadAt);
}
DESCRIBE(AssetBundleDownloadOrder) {
    d.base<Assetlet>();
    d.field("toDownload", &AssetBundleDownloadOrder::toDownload);
}

int AssetBundleDownloadOrder::getIndexInOrder(std::string_view bundleName) const {
    for (size_t i = 0; i < toDownload.size(); ++i)
        if (BundleNames::isSame(toDownload[i].bundleName, bundleName)) return int(i);
    return -1;
}

// The place in the list decides, not the highest level. With hardDownloadAt 5, 20 and 10, a player
// of level 12 gets the third bundle; at level 3 none matches and the result is empty.
std::string AssetBundleDownloadOrder::getBundleForHardLoadingOnLevel(int levelNumber) const {
    std::string found;
    for (auto& info : toDownload)
        if (info.hardDownloadAt <= levelNumber) found = info.bundleName;
    return found;
}

}
