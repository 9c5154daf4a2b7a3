/*
 * Loads a clip through a link into the audio source and plays it with the mute of the music or the
 * sound controller. Loading is a steplet whose handle also serves as the loading flag, so a linked
 * sound that is played too early stays silent. loadAndPlay polls that flag and plays afterwards.
 */
#include "ui/spare/AssetBundleSound.h"

#include "core/registry/ComponentProvider.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AssetBundleSound) {
    d.base<ClipSound>();
    d.field("link", &AssetBundleSound::link);
    d.field("isMusic", &AssetBundleSound::isMusic);
    d.field("needMute", &AssetBundleSound::needMute);
}

void AssetBundleSound::onCreate() {
    audioManager_ = AudioManager::instance();
    // Without needMute the settings stay null, and neither event is listened to.
    if (needMute) gameSettings_ = D::i<GameSettings>();
    if (gameSettings_) {
        listen(gameSettings_->soundChangeEventHandler, {this, &AssetBundleSound::followSound});
        listen(gameSettings_->musicChangeEventHandler, {this, &AssetBundleSound::followMusic});
    }
    ClipSound::onCreate();
}

bool AssetBundleSound::isLoaded() const { return link.isEmpty() || (source && source->clip && !isLoading()); }

void AssetBundleSound::play() {
    if (!isLoaded() || !source) return;
    if (audioManager_)
        source->mute =
            isMusic ? audioManager_->musicController().mute() : audioManager_->soundController().mute();
    playSource();
}

void AssetBundleSound::load() {
    if (!isLoaded()) startLoading();
}

void AssetBundleSound::startLoading() {
    // A second steplet would replace the handle of the first, and isLoading would lose sight of
    // it.
    if (!isLoading()) loadingSteplet_ = startSteplet(loadingSteplet());
}

Steplet AssetBundleSound::loadingSteplet() {
    if (link.isEmpty()) co_return;
    co_yield link.loadAssetAsyncSteplet();
    if (source) source->clip = link.asset<AudioClip>();
}

void AssetBundleSound::unload() {
    if (!source || !source->clip) return;
    // Stopped first, so that the source no longer plays the clip when it is released.
    source->stop();
    source->clip->release();
    // A linked sound now counts as not loaded, so the next load fetches the clip again.
    source->clip = {};
}

Steplet AssetBundleSound::loadAndPlaySteplet() {
    load();
    while (isLoading()) co_yield nullptr;
    // play checks once more: a link that gave no clip ends in silence.
    play();
}

}
