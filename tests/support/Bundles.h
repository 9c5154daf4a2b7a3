#pragma once

#include "app/bundles/CommonAssetBundleManager.h"

namespace game {

// For code that loads from bundles through ILoadedBundles.
inline void startBundles() { CommonAssetBundleManager::instance(); }

}
