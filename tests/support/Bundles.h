// For code that loads from bundles through ILoadedBundles.
#pragma once

#include "app/bundles/CommonAssetBundleManager.h"

namespace game {

inline void startBundles() { CommonAssetBundleManager::instance(); }

}
