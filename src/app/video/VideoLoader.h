// Copies videos out of bundles, since they play from a file. One that was copied before is there at once.
#pragma once

#include "core/game.h"
#include "core/util/PathAndBundleNamePair.h"
#include "engine/base/Action.h"
#include "engine/base/Steplet.h"

namespace game {

class VideoLoader {
public:
    // Calls back with the file's path; empty when it can't be had.
    static Steplet loadAsset(PathAndBundleNamePair video, Action<std::string> assetLoaded);
};

}
