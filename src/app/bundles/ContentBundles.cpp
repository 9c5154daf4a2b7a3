/*
 * Creates the bundle manager first, then keeps a loader for the bundles of the immortal collection
 * and starts it with an empty callback.
 */
#include "app/bundles/ContentBundles.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/ImmortalAssetBundlesCollection.h"

namespace game {

DESCRIBE(ContentBundles) { d.implements<IStartService>().creates<IStartService>(); }

void ContentBundles::make() {
    CommonAssetBundleManager::instance();
    loader_ =
        std::make_shared<RuxaAssetBundleLoader>(ImmortalAssetBundlesCollection::instance()->immortalBundles);
    loader_->load({});
}

}
