// The pictures that a long change of scene shows, for chance to choose.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "core/util/PathAndBundleNamePair.h"

namespace game {

class BackgroundsList : public SingletonAssetlet<BackgroundsList> {
public:
    PathAndBundleNamePair mainLoader;
    std::vector<PathAndBundleNamePair> backgroundsList; // the others, which lie in a bundle

    // All are equally likely; without the bundle it is the main one.
    const PathAndBundleNamePair& getRandomBackground(bool isBundle) const;

    static void describe(Describe<BackgroundsList>&);
};

}
