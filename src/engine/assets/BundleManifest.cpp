/*
 * Describes the manifest's fields for reading and answers questions by bundle name. The getters in
 * the class go through entry(), which searches the list from the front and takes the first exact
 * match.
 */
#include "engine/assets/BundleManifest.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(BundleManifest::Entry) {
    d.field("name", &Entry::name);
    d.field("size", &Entry::size);
    d.field("hash", &Entry::hash);
    d.field("dependencies", &Entry::dependencies);
}

DESCRIBE(BundleManifest) {
    d.base<Assetlet>();
    d.field("bundles", &BundleManifest::bundles_);
}

std::vector<std::string> BundleManifest::names() const {
    std::vector<std::string> names;
    for (const Entry& entry : bundles_) names.push_back(entry.name);
    return names;
}

const BundleManifest::Entry& BundleManifest::entry(std::string_view name) const {
    // Static, because callers get references into it; its size 0 and empty texts are the answer
    // for an unknown name.
    static const Entry nothing;
    auto found = std::find_if(bundles_.begin(), bundles_.end(),
                              [&](const Entry& entry) { return entry.name == name; });
    return found == bundles_.end() ? nothing : *found;
}

}
