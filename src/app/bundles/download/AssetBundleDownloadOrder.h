// The bundles that don't ship, in the order in which they are fetched while the player plays. The packer writes it from
// what content/project.yaml lists under `later`.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

struct AssetBundleDownloadInfo {
    std::string bundleName;
    std::vector<std::string> packedBundles; // of a package: the bundles that travel in it
    std::string assetPack;                  // that the store delivers it in; empty: it comes from a server
    int softDownloadAt = 0;                 // not before the player has won this level
    int hardDownloadAt = std::numeric_limits<int>::max(); // from this level on there is no lobby without it
    static void describe(Describe<AssetBundleDownloadInfo>&);
};

class AssetBundleDownloadOrder : public SingletonAssetlet<AssetBundleDownloadOrder> {
public:
    std::vector<AssetBundleDownloadInfo> toDownload;

    int getIndexInOrder(std::string_view bundleName) const; // in whichever variant; -1: it isn't there
    // The last one without which a player of this level can't enter the lobby; empty: none.
    std::string getBundleForHardLoadingOnLevel(int levelNumber) const;

    static void describe(Describe<AssetBundleDownloadOrder>&);
};

}
