/*
 * Describes the three texts of an asset link, and tags the path with the field that holds its
 * bundle's name.
 */
#include "core/util/PathAndBundleNamePair.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(PathAndBundleNamePair) {
    d.field("shortName", &PathAndBundleNamePair::shortName);
    d.field("fullPath", &PathAndBundleNamePair::fullPath)
        .tag("names", "assets")
        .tag("bundle", "assetBundleName");
    d.field("assetBundleName", &PathAndBundleNamePair::assetBundleName);
}

}
