// Plays single notes of sampled instruments. Notes that are played in the same order are the same samples each time.
#pragma once

#include "packer/Room.h"

namespace packer {

class SoundFont {
public:
    struct Instrument {
        int bank, program; // as in General MIDI
    };

    SoundFont(); // throws an Error when the font isn't installed
    ~SoundFont();

    // Held for so many seconds; then it fades as the instrument does. `force` goes from 0 to 1 and changes the colour alone.
    StereoSound play(Instrument instrument, int key, double force, double seconds);

private:
    struct Synth;
    std::unique_ptr<Synth> synth_;
};

}
