// Adds up what plays at the same time. Of each kind of effect at most four are heard, and the newest win; what has to
// give way, or is stopped, fades so fast that nobody notices, and doesn't click. A jingle lowers the music while it
// plays, and a voice does a little. The same clip twice in a moment is heard once: it would only be louder. May be
// used from several threads.
#pragma once

#include "engine/device/Limiter.h"

namespace engine {

enum class SoundRole { Effect, Music, Jingle, Voice };

class SoundMix {
public:
    using Voice = int; // a playing sound; 0: none

    struct Start {
        std::string clip = {}, kind = {}; // sounds that are variants of each other share the kind
        float volume = 1;
        bool loop = false;
        SoundRole role = SoundRole::Effect;
        float pan = 0;  // -1 left to 1 right
        float from = 0; // seconds; a sound that begins in its middle fades in
    };
    Voice play(std::unique_ptr<SoundReader> reader, Start start); // 0: it isn't heard
    void setVolume(Voice voice, float volume);
    void pause(Voice voice);
    void resume(Voice voice);
    void stop(Voice voice);
    void clear();

    void read(std::span<SoundFrame> frames); // what is heard next

    // The share of all that was read in which the limiter took away more than 3 dB.
    double limitedShare() const { return blocks_ ? double(limitedBlocks_) / double(blocks_) : 0; }

private:
    struct Sound {
        Voice voice;
        std::unique_ptr<SoundReader> reader;
        Start start;
        float gain;   // moves towards the volume
        float heard;  // the gain in the end, with what a jingle takes away
        size_t begin; // the block
        bool isPaused = false, isEnding = false;
    };

    Sound* find(Voice voice);
    bool hasJustBegun(const std::string& clip) const;
    void giveWay(const Start& start);
    void mixBlock();
    float duckGain() const;
    bool add(Sound& sound, float duck); // false: it is over
    static size_t fill(Sound& sound, Limiter::Block& block);

    std::mutex mutex_;
    std::vector<Sound> sounds_; // the newest last
    Voice last_ = 0;
    float duck_ = 0; // how far the music has stepped back, 0 to 1 for a jingle
    Limiter limiter_;
    Limiter::Block block_;
    size_t taken_ = block_.size(); // frames of the block that were read
    size_t blocks_ = 0, limitedBlocks_ = 0;
};

}
