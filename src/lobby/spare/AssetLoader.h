// Loads what is built in, and says so when it is missing.
#pragma once

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"

namespace game {

class AssetLoader {
public:
    template<class T = Object> static Ref<T> loadAsset(const std::string& assetPath) {
        auto asset = Assets::load<T>(assetPath);
        if (!asset) DebugConsole::log("asset " + assetPath + " not found!", LogType::Warning);
        return asset;
    }
};

}
