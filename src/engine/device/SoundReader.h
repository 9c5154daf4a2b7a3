// Reads a clip as the mixer needs it: two channels, 44,100 frames a second. An .ogg is decoded while it plays, so that
// a long piece neither takes memory nor holds up the frame in which it starts; a .wav, and any file of another rate, is
// converted once and kept.
#pragma once

#include "engine/assets/AudioClip.h"

namespace engine {

struct SoundFrame {
    float left = 0, right = 0;
};

class SoundReader {
public:
    static constexpr int rate = 44100;

    // Of a damaged clip nothing is heard, and a single line in the log tells of it.
    static std::unique_ptr<SoundReader> open(AudioClip& clip);
    // The same so many times faster, and thereby higher.
    static std::unique_ptr<SoundReader> faster(std::unique_ptr<SoundReader> reader, float times);
    virtual ~SoundReader() = default;

    virtual size_t read(std::span<SoundFrame> frames) = 0; // how many it filled; fewer at the end only
    virtual void seek(size_t frame) = 0;                   // it goes on there
    void rewind() { seek(0); }
};

}
