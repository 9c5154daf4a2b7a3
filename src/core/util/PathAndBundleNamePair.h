// A link to an asset in a content bundle.
#pragma once

#include "core/game.h"

namespace engine {
template<class T> class Describe;
}

namespace game {

struct PathAndBundleNamePair {
    std::string shortName;
    std::string fullPath; // inside the bundle
    std::string assetBundleName;

    std::string toString() const {
        return "PathAndBundleNamePair: " + shortName + " (" + assetBundleName + ":" + fullPath + ")";
    }
    static void describe(engine::Describe<PathAndBundleNamePair>&);
};

}
