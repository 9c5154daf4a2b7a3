// Opens the content bundles and hands out what is in them; the one way to bundles for all code.
//
// Before each change of scene the bundles are closed that no immortal reference keeps, and those of which another
// variant was downloaded make way for it. What is still on the screen lives on until the next scene is there.
#pragma once

#include "app/bundles/AssetBundleLocalStorage.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/Singleton.h"
#include "engine/assets/BundleManifest.h"

namespace game {

class CommonAssetBundleManager : public Singleton<CommonAssetBundleManager>, public virtual ILoadedBundles {
public:
    Event<std::string, std::string> activeVariantChanged; // old, new
    Event<std::string> bundleSwapped;                     // the name of the new one
    Event<std::string> bundleLost; // a downloaded one was damaged, and is no longer on the device

    // The quality that this device shows: "hd" or "md".
    const std::string& activeVariant();
    void setActiveVariant(std::string variant);
    std::string getBestVariantName(const std::string& name); // "ui.md" for "ui.hd"; others stay

    // Those of the collection have a reference of their own. A bundle is closed when none is left.
    void addImmortalRef(const std::string& name);
    void removeImmortalRef(const std::string& name);
    void forbidUnloadingOfBundle(const std::string& name); // and of those that it needs
    void removeFromImmortalBundles(const std::string& name);

    // Exactly that variant; throws for a name that the build doesn't know. Of a package: all bundles in it.
    bool existsDownloadedBundle(const std::string& name) { return storage_.existsDownloadedBundle(name); }
    bool existsCurrentOrIncludedBundle(const std::string& name) override {
        return !existingVariant(name).empty();
    }

    Ref<Bundle> getLoadedBundle(const std::string& name) const override;
    bool isBundleLoaded(const std::string& name) const { return bool(getLoadedBundle(name)); }
    // Absent when it, or one that it needs, isn't open and can't or mustn't be opened now.
    Ref<Bundle> getBundle(const std::string& name, bool allowSyncLoad);
    void loadBundle(const std::string& name) override { startSteplet(loadingBundleWithDeps(name)); }
    Steplet loadingBundleWithDeps(std::string name);
    Steplet getBundleAsync(std::string name); // its last value is the bundle, as a Ref<Bundle>

    using ILoadedBundles::loadAssetFromBundle;
    Ref<Object> loadAssetFromBundle(const PathAndBundleNamePair& link, const Type& assetType,
                                    bool allowSyncLoad = true) override;
    Steplet loadAssetFromBundleAsync(PathAndBundleNamePair link, const Type& assetType) override;
    Ref<Object> loadResource(const std::string& name); // of the bundle "res", or else a built-in one

    // Opens the scene's bundle, none for a built-in one, and changes to the scene.
    Steplet loadLevelAsync(std::string bundleName, std::string levelName);

    void unloadBundle(const std::string& name, bool unloadAllLoadedObjects);
    void unloadUnusedBundles();
    void addSwapOperation(std::string bundleName); // takes the place of its other variant at the next change
    void processSwapOperations();

    void onCreate() override;
    static void describe(Describe<CommonAssetBundleManager>&);

private:
    std::string existingVariant(const std::string& name); // empty: there is none on this device
    std::vector<std::string> dependencies(const std::string& name) const;
    Steplet loadingBundle(std::string name);
    void onFailed(const std::string& name);
    void check(const std::string& name); // an asset in it can't be read

    AssetBundleLocalStorage storage_;
    Ref<BundleManifest> manifest_;
    std::set<std::string> loadingBundles_;
    std::set<std::string> damagedBundles_;          // still open, until they have been fetched anew
    std::map<std::string, int> immortalBundlesSet_; // references by base name
    std::vector<std::string> swapOperations_;
    std::string activeVariant_;
};

}
