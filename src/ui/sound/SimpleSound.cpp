/*
 * Brings a clip into the sound's audio source by one of three ways, chosen by locationType. A
 * given clip is taken at once, the other two start an asynchronous loader, and each way ends in
 * take(), after which isLoaded() finds the clip in the source.
 */
#include "ui/sound/SimpleSound.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE_ENUM(ResourceLocationType, ResourceFile, BundleFile, Clip);
DESCRIBE(AudioOrigin) {
    d.field("locationType", &AudioOrigin::locationType);
    d.field("path", &AudioOrigin::path);
    d.field("assetBundleName", &AudioOrigin::assetBundleName);
}
DESCRIBE(SimpleSound) {
    d.base<ClipSound>();
    d.field("pathDescr", &SimpleSound::pathDescr);
    d.field("clip", &SimpleSound::clip);
}

void SimpleSound::take(Ref<AudioClip> loaded) {
    // The source may have gone while a loader was at work.
    if (source) source->clip = std::move(loaded);
}

void SimpleSound::load() {
    if (isLoaded()) return;
    Action<Ref<AudioClip>> loaded{this, &SimpleSound::take};
    switch (pathDescr.locationType) {
    case ResourceLocationType::Clip:
        return take(clip);
    case ResourceLocationType::BundleFile:
        startSteplet(
            AudioClipLoader::loadAudioClipFromBundleAsync(pathDescr.path, pathDescr.assetBundleName, loaded));
        break;
    case ResourceLocationType::ResourceFile:
        startSteplet(AudioClipLoader::loadAudioClipAsResourceAsync(pathDescr.path, loaded));
        break;
    }
}

void SimpleSound::unload() {
    // Only a clip from the resources is released; for the other two origins this does nothing, and
    // the sound stays loaded.
    if (pathDescr.locationType == ResourceLocationType::ResourceFile && isLoaded())
        AudioClipLoader::unloadResource(source->clip);
}

}
