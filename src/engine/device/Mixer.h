// The sound card. Without one, or with sound switched off, playing does nothing; the sources keep their own time.
#pragma once

#include "engine/assets/AudioClip.h"

namespace engine {

class Mixer {
public:
    // A playing sound; 0: none.
    using Voice = int;

    static Voice play(AudioClip& clip, float volume, bool loop);
    static void setVolume(Voice voice, float volume);
    static void pause(Voice voice);
    static void resume(Voice voice);
    static void stop(Voice voice);

private:
    friend class Engine;
    static void open(bool sound);
    static void close();
    static void pauseAll(bool paused);
};

}
