// Loads clips over some frames. One of the two callbacks comes, unless nobody waits for the clip.
#pragma once

#include "core/game.h"
#include "engine/assets/AudioClip.h"
#include "engine/base/Action.h"
#include "engine/base/Steplet.h"

namespace game {

class AudioClipLoader {
public:
    using Loaded = Action<Ref<AudioClip>>;

    static Steplet loadAudioClipAsResourceAsync(std::string path, Loaded loaded, Action<> failed = {});
    static Steplet loadAudioClipFromBundleAsync(std::string path, std::string bundle, Loaded loaded,
                                                Action<> failed = {});
    static void unloadResource(const Ref<AudioClip>& clip); // the next play decodes it again
};

}
