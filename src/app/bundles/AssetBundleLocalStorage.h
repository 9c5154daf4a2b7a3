// Where the content bundles lie on this device: those that ship in the game's own folder, the others in the player's. A
// downloaded file has the hash of its version in its name, so that one of an older version counts as absent.
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class AssetBundleLocalStorage {
public:
    using Path = std::filesystem::path;

    static Path persistentBundleFolder();
    static Path streamingBundleFolder();

    static bool isKnownBundle(std::string_view name); // the build has it, on this device or not
    // Is it on this device? Of a package: all bundles in it. Throws for an unknown name.
    bool existsDownloadedBundle(const std::string& name);

    static bool isIncluded(const std::string& name); // it ships
    static Path fileOf(const std::string& name);
    // Whether the file is the one that was fetched, bit for bit. For a worker: it reads all of it.
    static bool isWhole(const Path& file, const std::string& sha256);
    void deleteDownloadedBundle(const std::string& name); // one that can't be opened

private:
    std::set<std::string> existingBundlesCache_;
};

}
