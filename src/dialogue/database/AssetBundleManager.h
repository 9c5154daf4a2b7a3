// Finds what commands of conversations name, such as a sound or an animator: in the bundles that were registered, the
// first one first, and then in what is built in.
#pragma once

#include "core/game.h"
#include "engine/assets/Assets.h"

namespace game {

class AssetBundleManager {
public:
    static void registerAssetBundle(const Ref<Bundle>& bundle);
    static void unregisterAssetBundle(const Ref<Bundle>& bundle) { std::erase(bundles_, bundle); }

    template<class T> static Ref<T> load(const std::string& name) {
        for (auto& bundle : bundles_)
            if (auto found = bundle ? bundle->load<T>(name) : Ref<T>()) return found;
        return Assets::load<T>(name);
    }

private:
    static inline std::vector<Ref<Bundle>> bundles_;
};

}
