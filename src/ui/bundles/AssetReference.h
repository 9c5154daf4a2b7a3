// A link to an asset in a bundle, which is loaded when somebody first needs it.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/assets/AssetLoad.h"
#include "engine/base/Steplet.h"

namespace game {

class AssetReference {
public:
    PathAndBundleNamePair pathToAsset;

    bool isEmpty() const { return pathToAsset.fullPath.empty() || pathToAsset.assetBundleName.empty(); }
    bool isLoaded() const { return bool(asset_); }
    // Loads it at once, unless it is on its way; absent then, and when it can't be loaded.
    template<class T = Object> Ref<T> asset() {
        load();
        return asset_.as<T>();
    }
    Steplet loadAssetAsyncSteplet(); // ends when it is there, or can't be had

    static void describe(Describe<AssetReference>&);

private:
    void load();

    Ref<Object> asset_;
    bool isLoading_ = false;
};

}
