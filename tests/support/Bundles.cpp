/*
 * Calls the bundle manager's instance function and drops the result.
 */
#include "tests/support/Bundles.h"

#include "app/bundles/CommonAssetBundleManager.h"

namespace game {

void startBundles() { CommonAssetBundleManager::instance(); }

}
