// What is done, not heard, when its short name is played.
#pragma once

#include "ui/sound/AbstractSound.h"

namespace game {

// Counts as loaded, muted and not playing whatever is called, so load, stop, unload and setMute do
// nothing, while volume and pausing throw. play() isn't overridden here.
class SoundAction : public AbstractSound {
public:
    bool isLoaded() const override { return true; }
    bool isPlaying() const override { return false; }
    bool mute() const override { return true; }
    void setMute(bool) override {}
    float volume() const override { refuse(); }
    void setVolume(float) override { refuse(); }
    void pause() override { refuse(); }
    void unpause() override { refuse(); }
    void load() override {}
    void stop() override {}
    void unload() override {}

    static void describe(Describe<SoundAction>&);

private:
    // The attribute lets volume() end without returning a float.
    [[noreturn]] static void refuse();
};

}
