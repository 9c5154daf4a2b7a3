// A sound that plays clips on an audio source: the given one, or that of its own node.
#pragma once

#include "engine/device/AudioSource.h"
#include "ui/sound/AbstractSound.h"

namespace game {

class ClipSound : public AbstractSound {
public:
    Ref<AudioSource> source;
    float delayInSeconds = 0; // before each play
    bool takesTurns = false;  // a piece of music that begins with its next part each time

    bool isPlaying() const override { return source && source->isPlaying(); }
    bool mute() const override { return source && source->mute; }
    void setMute(bool mute) override {
        if (source) source->mute = mute;
    }
    float volume() const override { return source ? source->volume : 0; }
    void setVolume(float volume) override {
        if (source) source->volume = volume;
    }
    void pause() override {
        if (source) source->pause();
    }
    void unpause() override {
        if (source) source->resume();
    }
    void stop() override {
        if (source) source->stop();
    }

    void onCreate() override;
    static void describe(Describe<ClipSound>&);

protected:
    void playSource(); // what sounds already isn't cut off by the next play
};

}
