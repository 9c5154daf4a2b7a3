/*
 * Keeps the fog up while the bundle named in assetBundleName isn't loaded; without a bundle
 * service shouldBeActive() is false, so init() destroys the node.
 */
#include "lobby/fog/BundleDependantFogOfWar.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(BundleDependantFogOfWar) {
    d.base<AbstractFogOfWar>();
    d.field("assetBundleName", &BundleDependantFogOfWar::assetBundleName);
}

bool BundleDependantFogOfWar::shouldBeActive() const {
    auto bundles = D::i<ILoadedBundles>();
    return bundles && !bundles->getLoadedBundle(assetBundleName);
}

}
