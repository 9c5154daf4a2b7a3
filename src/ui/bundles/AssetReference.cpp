/*
 * Loads an asset from its bundle on demand and keeps it in a Loading object that all copies of a
 * reference share. A load over several frames marks that object as under way, stores the result
 * there and then raises the event; meanwhile the direct way returns nothing. Whoever waits watches
 * the shared mark, so many can wait for one load.
 */
#include "ui/bundles/AssetReference.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/StepletWithData.h"

namespace game {

DESCRIBE(AssetReference) { d.field("pathToAsset", &AssetReference::pathToAsset_); }

struct AssetReference::Loading {
    Ref<Object> asset;
    bool isUnderWay = false;
    Event<AssetReference> loaded;
};

AssetReference::AssetReference() : loading_(std::make_shared<Loading>()) {}
AssetReference::AssetReference(PathAndBundleNamePair link) : AssetReference() {
    pathToAsset_ = std::move(link);
}
AssetReference::AssetReference(Ref<Object> asset) : AssetReference() { loading_->asset = std::move(asset); }

// The assignment brings a fresh Loading. Copies made earlier keep the old link and asset, handlers
// added to the old assetLoaded() don't carry over, and a load still under way ends in the old
// object.
void AssetReference::setPathToAsset(PathAndBundleNamePair link) {
    *this = AssetReference(std::move(link));
    if (requiredBundleExists()) asset();
}

bool AssetReference::requiredBundleExists() const {
    auto bundles = D::i<ILoadedBundles>();
    return bundles && bundles->existsCurrentOrIncludedBundle(pathToAsset_.assetBundleName);
}

bool AssetReference::isLoaded() const { return bool(loading_->asset); }
bool AssetReference::isAsyncLoadingInProgress() const { return loading_->isUnderWay; }
Event<AssetReference>& AssetReference::assetLoaded() { return loading_->loaded; }

Ref<Object> AssetReference::asset(const Type& type) {
    if (loading_->isUnderWay) return {};
    auto bundles = D::i<ILoadedBundles>();
    // An asset of another type doesn't count as there: a Texture that is held when a Sprite is
    // asked for leads to a new load, whose result replaces it. A reference made from an asset has
    // an empty link and so keeps what it has.
    bool isThere = loading_->asset && Type::of(*loading_->asset).isA(type);
    if (!isThere && !isEmpty() && bundles) loading_->asset = bundles->loadAssetFromBundle(pathToAsset_, type);
    return loading_->asset;
}

void AssetReference::loadAssetAsync() {
    if (!isEmpty() && !loading_->isUnderWay) StepletRunner::immortalInstance()->runSteplet(load(*this));
}

Steplet AssetReference::loadAssetAsyncSteplet() {
    loadAssetAsync();
    return wait(loading_);
}
// Takes the shared pointer by value, so the state outlives a reference that goes away during the
// wait.
Steplet AssetReference::wait(std::shared_ptr<Loading> loading) {
    while (loading->isUnderWay) co_yield nullptr;
}

// On a copy: the reference itself may be gone before the asset is there.
Steplet AssetReference::load(AssetReference reference) {
    auto& [asset, isUnderWay, loaded] = *reference.loading_;
    isUnderWay = true;
    if (auto bundles = D::i<ILoadedBundles>()) {
        StepletWithData loading(
            *StepletRunner::immortalInstance(),
            bundles->loadAssetFromBundleAsync(reference.pathToAsset_, Type::of<Object>()));
        co_yield loading.steplet();
        Value result = loading.result();
        // A failed load stores null here, even over an asset that was there before.
        asset = result.is<Ref<Object>>() ? result.as<Ref<Object>>() : nullptr;
    }
    // Cleared before the event, because asset() returns nothing while the mark is set and handlers
    // will want the asset.
    isUnderWay = false;
    loaded.raise(reference);
}

}
