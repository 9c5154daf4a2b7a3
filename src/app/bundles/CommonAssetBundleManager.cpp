/*
 * Finds, opens, swaps and closes bundles, and reports those that are lost. A request first picks
 * the variant that exists on the device, then opens its dependencies and at last the bundle
 * itself, at once or by a routine. Open bundles are looked up without their variant, so one open
 * variant answers for all. A downloaded bundle that doesn't open or has the wrong hash is deleted
 * and reported by bundleLost; a swap operation later puts the new file in its place.
 */
#include "app/bundles/CommonAssetBundleManager.h"

#include "app/bundles/AssetBundleChooser.h"
#include "app/bundles/BundleNames.h"
#include "app/bundles/BundlesSources.h"
#include "app/bundles/ImmortalAssetBundlesCollection.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "engine/assets/DamagedBundles.h"
#include "engine/assets/Project.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace game {

namespace {

const std::string manifestName = "manifest", resourceBundle = "res", resourceFolder = "Assets/_Project/Res/";

// Pictures have the variant in their names, too.
std::string pathIn(const Bundle& bundle, std::string path) {
    // A link to "icon_hd.png" that is read from the bundle "ui.md" becomes "icon_md.png". A bundle
    // without a variant leaves the path as it is.
    std::string variant = BundleNames::getVariantName(bundle.name());
    if (!variant.empty())
        for (auto* other : {"_hd", "_md"}) path = Text::replace(path, other, "_" + variant);
    return path;
}

}

DESCRIBE(CommonAssetBundleManager) { d.base<Scriptlet>(); }

void CommonAssetBundleManager::onCreate() {
    Singleton::onCreate();
    node()->root()->keepAcrossScenes();
    ComponentProvider::registerComponent<ILoadedBundles>(this);
    listen(DamagedBundles::found, {this, &CommonAssetBundleManager::check});
    addImmortalRef(std::string(Assets::builtInName));
    addImmortalRef(manifestName);
    if (auto project = Assets::load<Project>("project"))
        for (auto& portion : project->portions) addImmortalRef(portion);
    for (auto& name : ImmortalAssetBundlesCollection::instance()->immortalBundles) addImmortalRef(name);
    // Without the manifest no dependencies are known, and bundles are opened without those that
    // they need.
    if (auto bundle = Bundle::open(AssetBundleLocalStorage::streamingBundleFolder() / manifestName))
        manifest_ = bundle->load<BundleManifest>("BundleManifest");
}

const std::string& CommonAssetBundleManager::activeVariant() {
    // Asked for once and then kept. Setting an empty variant makes the next call ask the chooser
    // again.
    if (activeVariant_.empty()) activeVariant_ = AssetBundleChooser::instance()->chosenVariant();
    return activeVariant_;
}

void CommonAssetBundleManager::setActiveVariant(std::string variant) {
    std::string old = std::exchange(activeVariant_, std::move(variant));
    activeVariantChanged.raise(old, activeVariant_);
}

std::string CommonAssetBundleManager::getBestVariantName(const std::string& name) {
    if (!BundleNames::isBundleVarianted(name)) return name;
    return BundleNames::stripVariantName(name) + "." + activeVariant();
}

void CommonAssetBundleManager::addImmortalRef(const std::string& name) {
    // A reference to "ui.hd" and one to "ui.md" add up to 2 for "ui", so whichever variant is open
    // stays until both are gone.
    ++immortalBundlesSet_[BundleNames::stripVariantName(name)];
}

void CommonAssetBundleManager::removeImmortalRef(const std::string& name) {
    auto found = immortalBundlesSet_.find(BundleNames::stripVariantName(name));
    if (found != immortalBundlesSet_.end() && --found->second < 1) immortalBundlesSet_.erase(found);
}

void CommonAssetBundleManager::forbidUnloadingOfBundle(const std::string& name) {
    addImmortalRef(name);
    for (auto& dependency : dependencies(name)) addImmortalRef(dependency);
}

void CommonAssetBundleManager::removeFromImmortalBundles(const std::string& name) {
    removeImmortalRef(name);
    // The name must be the one that was given to forbidUnloadingOfBundle: another variant may have
    // other dependencies, and the counts would no longer balance.
    for (auto& dependency : dependencies(name)) removeImmortalRef(dependency);
}

std::vector<std::string> CommonAssetBundleManager::dependencies(const std::string& name) const {
    return manifest_ ? manifest_->dependencies(name) : std::vector<std::string>();
}

std::string CommonAssetBundleManager::existingVariant(const std::string& name) {
    std::string best = getBestVariantName(name);
    // The first question guards the second, which throws for a name that the build doesn't know.
    if (AssetBundleLocalStorage::isKnownBundle(best) && existsDownloadedBundle(best)) return best;
    // Otherwise a shipped variant will do: while "ui.hd" isn't downloaded, a shipped "ui.md"
    // stands in for it.
    for (auto& included : BundlesSources::instance()->includedBundles())
        if (BundleNames::isSame(included, name)) return included;
    return "";
}

Ref<Bundle> CommonAssetBundleManager::getLoadedBundle(const std::string& name) const {
    for (auto& bundle : Bundle::all())
        if (BundleNames::isSame(bundle->name(), name)) return bundle;
    return {};
}

Ref<Bundle> CommonAssetBundleManager::getBundle(const std::string& name, bool allowSyncLoad) {
    std::string existing = existingVariant(name);
    std::vector<std::string> wanted = dependencies(existing);
    // The bundle goes last, so that its dependencies are open before it.
    wanted.push_back(existing);
    for (auto& next : wanted) {
        // Another variant that is open counts too, and is then what the caller gets. Only a swap
        // replaces it.
        if (isBundleLoaded(next)) continue;
        // The name is empty when no variant is on the device.
        if (!allowSyncLoad || next.empty()) return {};
        if (!Bundle::open(AssetBundleLocalStorage::fileOf(next))) {
            onFailed(next);
            return {};
        }
    }
    return getLoadedBundle(existing);
}

Steplet CommonAssetBundleManager::loadingBundleWithDeps(std::string name) {
    std::string existing = existingVariant(name);
    for (auto& dependency : dependencies(existing))
        if (!isBundleLoaded(dependency)) co_yield loadingBundle(dependency);
    // The event comes even when there is nothing to open, with an empty Ref, so that whoever waits
    // for it learns of the end.
    if (existing.empty())
        bundleLoaded.raise({});
    else
        co_yield loadingBundle(existing);
}

// Keeps one bundle from being opened twice at the same time. A second request waits until the
// first has taken the name out of loadingBundles_, then finds the bundle open and just raises the
// event; if the first one failed, it tries again itself.
Steplet CommonAssetBundleManager::loadingBundle(std::string name) {
    while (loadingBundles_.contains(name)) co_yield nullptr;
    if (!isBundleLoaded(name)) {
        loadingBundles_.insert(name);
        BundleLoad load = Bundle::openAsync(AssetBundleLocalStorage::fileOf(name));
        co_yield load;
        loadingBundles_.erase(name);
        if (!isBundleLoaded(name)) onFailed(name);
    }
    // Raised after a failure as well, then with an empty Ref.
    bundleLoaded.raise(getLoadedBundle(name));
}

void CommonAssetBundleManager::onFailed(const std::string& name) {
    DebugConsole::log("Failed to open the bundle " + name, LogType::Error);
    // A shipped bundle has no place on a server to be fetched from again, so it is only logged.
    if (AssetBundleLocalStorage::isIncluded(name)) return;
    // The file goes before the event, so that a listener that asks for the bundle finds it absent.
    storage_.deleteDownloadedBundle(name);
    bundleLost.raise(name);
}

void CommonAssetBundleManager::check(const std::string& name) {
    if (!AssetBundleLocalStorage::isKnownBundle(name) || AssetBundleLocalStorage::isIncluded(name) ||
        damagedBundles_.contains(name))
        return;
    // Path and sum are copied here, so the worker touches neither this object nor the build's
    // list.
    auto isWhole = [file = AssetBundleLocalStorage::fileOf(name),
                    sum = BundlesSources::instance()->descr(name).sha256] {
        return AssetBundleLocalStorage::isWhole(file, sum);
    };
    Workers::run(isWhole, {this, [this, name](const JobResult<bool>& isWhole) {
                               // Several checks of one bundle can be under way at once; the
                               // insertion lets only the first go on. The name then stays in the
                               // set, which tells processSwapOperations to open the bundle anew
                               // even though one of that name is open.
                               if (isWhole.value() || !damagedBundles_.insert(name).second) return;
                               DebugConsole::log("The bundle " + name + " is damaged", LogType::Error);
                               storage_.deleteDownloadedBundle(name);
                               bundleLost.raise(name);
                           }});
}

Steplet CommonAssetBundleManager::getBundleAsync(std::string name) {
    if (!getBundle(name, false)) co_yield loadingBundleWithDeps(name);
    // Asked again, since the loading gives no result of its own. After a failure this is an empty
    // Ref.
    co_yield getBundle(name, false);
}

Ref<Object> CommonAssetBundleManager::loadAssetFromBundle(const PathAndBundleNamePair& link,
                                                          const Type& assetType, bool allowSyncLoad) {
    auto bundle = getBundle(link.assetBundleName, allowSyncLoad);
    return bundle ? bundle->load(pathIn(*bundle, link.fullPath), assetType) : nullptr;
}

Steplet CommonAssetBundleManager::loadAssetFromBundleAsync(PathAndBundleNamePair link,
                                                           const Type& assetType) {
    if (!getBundle(link.assetBundleName, false)) co_yield loadingBundleWithDeps(link.assetBundleName);
    if (auto bundle = getBundle(link.assetBundleName, false)) {
        AssetLoad load = bundle->loadAsync(pathIn(*bundle, link.fullPath));
        co_yield load;
    }
    // The plain call gives the routine its last value: the object, or null when the bundle isn't
    // open. It may not open files here.
    co_yield loadAssetFromBundle(link, assetType, false);
}

Ref<Object> CommonAssetBundleManager::loadResource(const std::string& name) {
    // If the bundle opens, its answer counts even when it is null; built-in assets are asked only
    // without it.
    if (auto bundle = getBundle(resourceBundle, true)) return bundle->load<Object>(resourceFolder + name);
    return Assets::load(name);
}

Steplet CommonAssetBundleManager::loadLevelAsync(std::string bundleName, std::string levelName) {
    // Closing comes first, so that only bundles that stay open are swapped. One that was closed
    // opens in its best variant at the next request anyway. Both come before the scene's bundle is
    // opened, which would otherwise be closed again.
    unloadUnusedBundles();
    processSwapOperations();
    if (!bundleName.empty()) co_yield getBundleAsync(bundleName);
    SceneLoad load = SceneManagerExtended::loadScene(levelName);
    co_yield load;
}

void CommonAssetBundleManager::unloadBundle(const std::string& name, bool unloadAllLoadedObjects) {
    if (auto bundle = getLoadedBundle(name)) bundle->unload(unloadAllLoadedObjects);
}

// Their assets stay for the old scene. The engine frees those without a user once the new one is there.
void CommonAssetBundleManager::unloadUnusedBundles() {
    // The loop runs over a copy, so that unloading can't disturb it.
    auto open = Bundle::all();
    for (auto& bundle : open)
        if (!immortalBundlesSet_.contains(BundleNames::stripVariantName(bundle->name())))
            bundle->unload(false);
}

void CommonAssetBundleManager::addSwapOperation(std::string bundleName) {
    swapOperations_.push_back(std::move(bundleName));
}

void CommonAssetBundleManager::processSwapOperations() {
    // The queue is emptied up front, so what a listener adds during the loop waits for the next
    // change.
    for (auto& name : std::exchange(swapOperations_, {})) {
        auto old = getLoadedBundle(name);
        // Erased even when the bundle isn't open, or check would ignore damage to the new file.
        bool isRepaired = damagedBundles_.erase(name);
        if (!old || (old->name() == name && !isRepaired)) continue;
        if (isRepaired) old->unload(false); // two of one name can't be open
        if (!Bundle::open(AssetBundleLocalStorage::fileOf(name))) {
            onFailed(name);
            continue;
        }
        // Another variant can be open beside the new one, so it is closed only after success: if
        // "ui.hd" fails to open, "ui.md" stays in use.
        if (!isRepaired) old->unload(false);
        bundleSwapped.raise(name);
    }
}

}
