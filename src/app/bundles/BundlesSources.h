// What the build knows of every content bundle: the names under which it lies on the device and on the server, and how
// to tell that a download is whole. The packer writes it.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

struct BundleDescr {
    std::string bundleName;    // with its variant: "ui.hd"
    std::string hash;          // of the contents, new with each version
    std::string serverUrlPath; // below the address of a bundle server; empty: it ships with the game
    int64_t length = 0;        // in bytes, as the sums below of the file that the server gives
    std::string crc;           // CRC-32, 8 digits
    std::string sha256;        // 64 digits
    std::vector<std::string> packedBundles; // of a package: the bundles that travel in it

    std::string fullName() const { return bundleName + "_" + hash; } // of the downloaded file
    bool isBundlePackage() const { return !packedBundles.empty(); }
    static void describe(Describe<BundleDescr>&);
};

struct AssetBundlesMap {
    std::vector<BundleDescr> bundles;

    const BundleDescr* getFirst(std::string_view bundleName) const; // null: there is none
    std::set<std::string> fullNamesSet() const;

    static void describe(Describe<AssetBundlesMap>&);
};

class BundlesSources : public SingletonAssetlet<BundlesSources> {
public:
    AssetBundlesMap bundlesSources;

    bool hasBundle(std::string_view bundleName) const { return bundlesSources.getFirst(bundleName); }
    const BundleDescr& descr(std::string_view bundleName) const; // throws for an unknown name
    // The package that a bundle travels in; empty when it travels alone.
    std::string getPackageName(std::string_view bundleName) const;
    std::vector<std::string> includedBundles() const; // those that ship with the game

    static void describe(Describe<BundlesSources>&);
};

}
