/*
 * Searches the list of bundle descriptions from front to back for each question, so the first
 * entry of a name counts and lists of names are built anew on each call. For an unknown name
 * getFirst gives null where descr throws. What both return points into the list and holds only as
 * long as that doesn't change.
 */
#include "app/bundles/BundlesSources.h"

namespace game {

DESCRIBE(BundleDescr) {
    d.field("bundleName", &BundleDescr::bundleName);
    d.field("hash", &BundleDescr::hash);
    d.field("serverUrlPath", &BundleDescr::serverUrlPath);
    d.field("length", &BundleDescr::length);
    d.field("crc", &BundleDescr::crc);
    d.field("sha256", &BundleDescr::sha256);
    d.field("packedBundles", &BundleDescr::packedBundles);
}
DESCRIBE(AssetBundlesMap) { d.field("bundles", &AssetBundlesMap::bundles); }
DESCRIBE(BundlesSources) {
    d.base<Assetlet>();
    d.field("bundlesSources", &BundlesSources::bundlesSources);
}

const BundleDescr* AssetBundlesMap::getFirst(std::string_view bundleName) const {
    auto found = std::ranges::find(bundles, bundleName, &BundleDescr::bundleName);
    return found == bundles.end() ? nullptr : &*found;
}

std::set<std::string> AssetBundlesMap::fullNamesSet() const {
    std::set<std::string> names;
    for (auto& bundle : bundles) names.insert(bundle.fullName());
    return names;
}

const BundleDescr& BundlesSources::descr(std::string_view bundleName) const {
    if (auto* found = bundlesSources.getFirst(bundleName)) return *found;
    throw Error("No bundle descr for :: " + std::string(bundleName));
}

std::string BundlesSources::getPackageName(std::string_view bundleName) const {
    // A package has an entry in the same list as its bundles, and bundles that travel alone have
    // no packed names to match. If several packages hold the bundle, the first one is named.
    for (auto& package : bundlesSources.bundles)
        if (std::ranges::find(package.packedBundles, bundleName) != package.packedBundles.end())
            return package.bundleName;
    return "";
}

std::vector<std::string> BundlesSources::includedBundles() const {
    std::vector<std::string> names;
    for (auto& bundle : bundlesSources.bundles)
        if (bundle.serverUrlPath.empty()) names.push_back(bundle.bundleName);
    return names;
}

}
