/*
 * Answers from the build's list whether a bundle lies on this device and in which file, and checks
 * or removes downloaded files. Shipped bundles count as present without a look at the disk; of the
 * others the file must have the listed length. Only positive answers are cached, so a finished
 * download is noticed at the next question, while a deletion has to clear the cache.
 */
#include "app/bundles/AssetBundleLocalStorage.h"

#include "app/bundles/BundlesSources.h"
#include "core/util/Sha256.h"
#include "engine/device/Device.h"

namespace game {

AssetBundleLocalStorage::Path AssetBundleLocalStorage::persistentBundleFolder() {
    return Device::dataFolder() / "bundles";
}
AssetBundleLocalStorage::Path AssetBundleLocalStorage::streamingBundleFolder() {
    return Device::shippedFolder().parent_path() / "bundles";
}

bool AssetBundleLocalStorage::isKnownBundle(std::string_view name) {
    return name == Assets::builtInName || BundlesSources::instance()->hasBundle(name);
}

bool AssetBundleLocalStorage::isIncluded(const std::string& name) {
    auto included = BundlesSources::instance()->includedBundles();
    return name == Assets::builtInName || std::ranges::find(included, name) != included.end();
}

bool AssetBundleLocalStorage::existsDownloadedBundle(const std::string& name) {
    if (name.empty()) return false;
    if (existingBundlesCache_.contains(name)) return true;
    bool exists = isIncluded(name);
    if (!exists) {
        auto& descr = BundlesSources::instance()->descr(name);
        // For a missing file file_size gives the largest value of its type, which turns into -1 as
        // int64_t and so equals no real length.
        std::error_code ignored;
        exists = descr.isBundlePackage()
                     ? std::ranges::all_of(descr.packedBundles,
                                           [this](auto& packed) { return existsDownloadedBundle(packed); })
                     : int64_t(std::filesystem::file_size(fileOf(name), ignored)) == descr.length;
    }
    if (exists) existingBundlesCache_.insert(name);
    return exists;
}

AssetBundleLocalStorage::Path AssetBundleLocalStorage::fileOf(const std::string& name) {
    if (isIncluded(name)) return streamingBundleFolder() / name;
    return persistentBundleFolder() / BundlesSources::instance()->descr(name).fullName();
}

bool AssetBundleLocalStorage::isWhole(const Path& file, const std::string& sha256) {
    std::ifstream in(file, std::ios::binary);
    Sha256 sum;
    std::vector<char> block(1 << 16);
    // The last read mostly falls short and fails, yet gcount still tells its bytes: a file of
    // 70000 bytes gives one block of 65536 and one of 4464.
    while (in.read(block.data(), std::streamsize(block.size())) || in.gcount())
        sum.update({reinterpret_cast<uint8_t*>(block.data()), size_t(in.gcount())});
    return sum.text() == sha256;
}

void AssetBundleLocalStorage::deleteDownloadedBundle(const std::string& name) {
    std::error_code ignored;
    if (!isIncluded(name)) std::filesystem::remove(fileOf(name), ignored);
    existingBundlesCache_.clear(); // a package may have counted on it
}

}
