#pragma once

#include "core/game.h"

namespace engine {
template<class T> class Describe;
}

namespace game {

// A link to an asset in a content bundle.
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
