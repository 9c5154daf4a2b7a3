/*
 * Fetches a clip from the resources or from a bundle in a routine that yields while loading, then
 * reports to one of two callbacks. Failures are logged, except for an empty resource path, which
 * fails before anything is loaded.
 */
#include "ui/sound/AudioClipLoader.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "ui/bundles/AssetReference.h"

namespace game {

// The parameters are taken by value, because the routine still uses them after the caller's own
// strings may be gone.
Steplet AudioClipLoader::loadAudioClipAsResourceAsync(std::string path, Loaded loaded, Action<> failed) {
    // With nobody to take the clip, nothing is loaded and failed isn't called either.
    if (!loaded) co_return;
    if (path.empty()) {
        if (failed) failed();
        co_return;
    }
    AssetLoad load = Assets::loadAsync(path);
    co_yield load;
    if (auto clip = load.result<AudioClip>()) {
        loaded(clip);
        co_return;
    }
    Log::warning("Resource file '" + path + "' could not be located.");
    if (failed) failed();
}

Steplet AudioClipLoader::loadAudioClipFromBundleAsync(std::string path, std::string bundle, Loaded loaded,
                                                      Action<> failed) {
    if (!loaded) co_return;
    AssetReference reference({"", path, bundle});
    // The reference lives in the routine and so lasts through this wait.
    co_yield reference.loadAssetAsyncSteplet();
    // The asset is asked for only once it is loaded; one that isn't an AudioClip should end as a
    // failure too.
    if (auto clip = reference.isLoaded() ? reference.asset<AudioClip>() : nullptr) {
        loaded(clip);
        co_return;
    }
    Log::error("AudioClipLoader :: LoadAudioClipFromBundleAsync :: PATH :: " + path +
               " :: bundle :: " + bundle);
    if (failed) failed();
}

void AudioClipLoader::unloadResource(const Ref<AudioClip>& clip) {
    if (clip) clip->release();
}

}
