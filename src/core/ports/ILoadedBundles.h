// The content bundles on this device, and the assets in them.
//
// A name may end in a variant of the pictures' quality: "ui.hd". Every call then means the bundle in whichever variant
// is there. Links to "resources" lead to what is built in.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"

namespace game {

class ILoadedBundles {
public:
    virtual ~ILoadedBundles() = default;

    virtual Ref<Bundle> getLoadedBundle(const std::string& bundleName) const = 0; // absent when it isn't open
    // Shipped or downloaded, open or not.
    virtual bool existsCurrentOrIncludedBundle(const std::string& bundleName) = 0;

    // Opens a bundle after those that it needs; `bundleLoaded` follows, also when it is open already.
    virtual void loadBundle(const std::string& bundleName) = 0;
    Event<Ref<Bundle>> bundleLoaded; // absent: it couldn't be opened

    // Absent when there is no such asset of that type. Without `allowSyncLoad` its bundle has to be open already.
    virtual Ref<Object> loadAssetFromBundle(const PathAndBundleNamePair& link, const Type& assetType,
                                            bool allowSyncLoad = true) = 0;
    // The same over several frames: the last value of the routine is the asset, as a Ref<Object>.
    virtual Steplet loadAssetFromBundleAsync(PathAndBundleNamePair link, const Type& assetType) = 0;

    template<class T>
    Ref<T> loadAssetFromBundle(const PathAndBundleNamePair& link, bool allowSyncLoad = true) {
        return loadAssetFromBundle(link, Type::of<T>(), allowSyncLoad).template as<T>();
    }
};

}
