/*
 * Asks the store for the pack, polls its state once a frame, and then copies or unpacks the bundle
 * from the place in the pack where the store says it lies. The value yielded last is the result
 * that the downloader compares with true.
 */
#include "app/bundles/download/AssetPackDownloadOperation.h"

#include "app/bundles/AssetBundlePackagePacker.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

using State = AssetPacksSdk::State;

double AssetPackDownloadOperation::progress() const { return Sdk::assetPacks().progress(pack_) * total(); }
void AssetPackDownloadOperation::tryCancel() { Sdk::assetPacks().cancel(pack_); }

Steplet AssetPackDownloadOperation::execute() {
    auto& store = Sdk::assetPacks();
    store.fetch(pack_);
    // Ends when the pack is available or has failed. The consent is asked for once per execute(),
    // though the state may stay the same for many frames.
    for (bool isAsked = false; store.state(pack_) != State::Available; co_yield nullptr) {
        if (store.state(pack_) == State::Failed) {
            fail(Failure::Connection, "the store doesn't deliver the pack " + pack_);
            break;
        }
        if (store.state(pack_) == State::WaitsForConsent && !std::exchange(isAsked, true))
            store.askForConsent();
    }
    if (failure() == Failure::None) {
        auto place = store.find(pack_, descr_.bundleName);
        // Holds copies of the description and the place, so it doesn't depend on this object. Both
        // branches start reading at the offset, since the bundle may lie inside a larger file.
        auto take = [descr = descr_, place](auto& packed, auto& folder) {
            if (!place) throw Error("it isn't in its pack");
            if (descr.isBundlePackage())
                AssetBundlePackagePacker::unpackBundles(place->file, folder, packed, place->offset);
            else
                AssetBundlePackagePacker::copyBundle(place->file, folder, descr, place->offset);
        };
        co_yield putInPlace(take);
    }
    co_yield failure() == Failure::None;
}

}
