// The bundles that are opened at the start and never closed.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class ImmortalAssetBundlesCollection : public SingletonAssetlet<ImmortalAssetBundlesCollection> {
public:
    std::vector<std::string> immortalBundles;

    static void describe(Describe<ImmortalAssetBundlesCollection>&);
};

}
