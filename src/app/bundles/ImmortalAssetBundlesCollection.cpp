/*
 * Makes the list of names a described field of the asset.
 */
#include "app/bundles/ImmortalAssetBundlesCollection.h"

namespace game {

DESCRIBE(ImmortalAssetBundlesCollection) {
    d.base<Assetlet>();
    d.field("immortalBundles", &ImmortalAssetBundlesCollection::immortalBundles);
}

}
