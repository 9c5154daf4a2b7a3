// The sound card. Without one, or with sound switched off, playing does nothing; the sources keep their own time. One that
// goes away, as a headset does, is looked for every two seconds. While the sound is recorded the game's clock drives the mix,
// so that file and pictures fit together; without a recording the card does.
#pragma once

#include "engine/device/SoundMix.h"

namespace engine {

class Mixer {
public:
    using Voice = SoundMix::Voice;

    static Voice play(AudioClip& clip, SoundMix::Start start);
    static void setVolume(Voice voice, float volume);
    static void pause(Voice voice);
    static void resume(Voice voice);
    static void stop(Voice voice);

private:
    friend class Engine;
    static void open(bool sound, const std::string& recording);
    static void close();
    static void pauseAll(bool paused);
    static void advance(double dt);
};

}
