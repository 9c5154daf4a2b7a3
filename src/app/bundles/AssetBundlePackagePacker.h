// A bundle package: several bundles that travel in one file.
//
//   int32 N; int64 × N: where each entry lies; an entry: its header, then the bundle as it is
//   header: text name, int64 length, text hash, text crc; a text: int32 length, then its bytes
#pragma once

#include "app/bundles/BundlesSources.h"

#include <filesystem>

namespace game {

class AssetBundlePackagePacker {
public:
    using Path = std::filesystem::path;

    // All throw an Error for what can't be read or written.
    static void packBundles(const std::vector<std::pair<BundleDescr, Path>>& bundles, const Path& savePath);

    // Puts the wanted bundles into the folder, each whole or not at all; what else the package holds stays in it. One
    // that lacks a bundle, or has another version of it, fails. `offset`: where the package starts in the file.
    static void unpackBundles(const Path& packagePath, const Path& folder,
                              const std::vector<BundleDescr>& wanted, uint64_t offset = 0);
    // The same with a bundle that lies in a file by itself.
    static void copyBundle(const Path& file, const Path& folder, const BundleDescr& bundle,
                           uint64_t offset = 0);
};

}
