// A link to an asset in a bundle, which is loaded when somebody first needs it and stays as long as the reference.
// Copies share what is loaded.
//
//   reference.loadAssetAsync();                  tells `assetLoaded`, once for all who ask meanwhile
//   co_yield reference.loadAssetAsyncSteplet();
//   reference.asset<AudioClip>()                 at once
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class AssetReference {
public:
    AssetReference();
    explicit AssetReference(PathAndBundleNamePair link);
    explicit AssetReference(Ref<Object> asset); // which needs no link

    const PathAndBundleNamePair& pathToAsset() const { return pathToAsset_; }
    // Also loads the asset, if its bundle is on the device.
    void setPathToAsset(PathAndBundleNamePair link);
    bool requiredBundleExists() const;

    bool isEmpty() const { return pathToAsset_.fullPath.empty() || pathToAsset_.assetBundleName.empty(); }
    bool isLoaded() const;
    bool isAsyncLoadingInProgress() const;

    // Loads it now, unless it is on its way; absent then, and when it can't be had.
    template<class T = Object> Ref<T> asset() { return asset(Type::of<T>()).template as<T>(); }

    void loadAssetAsync();
    Steplet loadAssetAsyncSteplet(); // ends when it is there, or can't be had
    // Comes after each loading over several frames, also one that failed.
    Event<AssetReference>& assetLoaded();

    static void describe(Describe<AssetReference>&);

private:
    struct Loading;
    static Steplet load(AssetReference reference);
    static Steplet wait(std::shared_ptr<Loading> loading);
    Ref<Object> asset(const Type& type);

    PathAndBundleNamePair pathToAsset_;
    std::shared_ptr<Loading> loading_;
};

}
