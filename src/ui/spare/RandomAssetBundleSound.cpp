/*
 * Loads the clips of several links and gives one of them by chance to the source before each play.
 * clips_ runs parallel to links, and one index picks both, so the number of links mustn't change
 * after onCreate.
 */
#include "ui/spare/RandomAssetBundleSound.h"

namespace game {

DESCRIBE(RandomAssetBundleSound) {
    d.base<AssetBundleSound>();
    d.field("links", &RandomAssetBundleSound::links);
}

void RandomAssetBundleSound::onCreate() {
    clips_.resize(links.size());
    AssetBundleSound::onCreate();
}

bool RandomAssetBundleSound::isLoaded() const {
    // Without links all_of is true, so a source alone is enough; randomizeLink then leaves its
    // clip alone.
    return source && !isLoading() && std::ranges::all_of(clips_, [](auto& clip) { return bool(clip); });
}

void RandomAssetBundleSound::load() {
    if (!isLoaded()) startLoading();
}

Steplet RandomAssetBundleSound::loadingSteplet() {
    for (size_t i = 0; i < links.size(); i++) {
        if (links[i].isEmpty()) continue;
        co_yield links[i].loadAssetAsyncSteplet();
        clips_[i] = links[i].asset<AudioClip>();
    }
}

void RandomAssetBundleSound::randomizeLink() {
    if (links.empty() || !source) return;
    // The upper bound is left out: 3 links give 0, 1 or 2.
    auto place = size_t(chance.range(0, int(links.size())));
    link = links[place];
    source->clip = clips_[place];
}

void RandomAssetBundleSound::play() {
    if (!isLoaded()) return;
    randomizeLink();
    AssetBundleSound::play();
}

// Waits for a load under way but starts none; while a clip is missing, play() returns at once.
Steplet RandomAssetBundleSound::loadAndPlaySteplet() {
    while (isLoading()) co_yield nullptr;
    play();
}

}
