// The content bundles that are open. A name may end in a variant of the pictures' quality: "ui.hd".
#pragma once

#include "core/game.h"
#include "engine/assets/Bundle.h"

namespace game {

class ILoadedBundles {
public:
    virtual ~ILoadedBundles() = default;
    // In whichever variant it is open; absent when it isn't.
    virtual Ref<Bundle> getLoadedBundle(std::string_view bundleName) const = 0;

    // "hd"; empty when there is none.
    static std::string getVariantName(std::string_view bundleName);
};

}
