// Plays sounds. The engine's unscaled clock decides when one is over, not the sound card, so that a game without
// sound runs alike.
#pragma once

#include "engine/device/Mixer.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class AudioSource : public Scriptlet {
public:
    Ref<AudioClip> clip;
    float volume = 1;
    bool mute = false;
    bool loop = false;
    bool playOnCreate = false;
    SoundRole role = SoundRole::Effect;
    float pan = 0;   // -1 left to 1 right
    size_t part = 0; // of a loop: the one with which play() begins; behind the last comes the first again

    void play(double delay = 0); // from the beginning, also when it plays already
    void pause();
    void resume();
    void stop();
    void playOnce(Ref<AudioClip> clip); // beside whatever plays
    bool isPlaying() const;             // true right after play(), its delay included

    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    static void describe(Describe<AudioSource>&);

private:
    float loudness() const { return mute ? 0 : volume; }

    enum class State { Silent, Waiting, Playing, Paused } state_ = State::Silent;
    double startsAt_ = 0, pausedAt_ = 0; // unscaled time
    float heard_ = 0;                    // the volume that the mixer knows
    Mixer::Voice voice_ = 0;
    Ref<AudioClip> playing_;
};

}
