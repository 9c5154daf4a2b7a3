// Opens a list of bundles and calls back, once.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class IAssetBundleLoader {
public:
    virtual ~IAssetBundleLoader() = default;
    virtual void load(Action<> loadCallback, bool markBundlesAsImmortal = false) = 0;
};

}
