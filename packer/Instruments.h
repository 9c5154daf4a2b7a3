// The instruments of the island. Most are sampled ones; each is as loud as the others at the same `volume` of a score.
#pragma once

#include "packer/SoundFont.h"

namespace packer {

class Instruments {
public:
    struct Tone {
        int pitch = 0;      // in semitones, c4 is 60
        char hit = 0;       // on the hand drum instead: b o t s r
        double seconds = 1; // how long it is held
        double force = 0.6; // 0 to 1
    };

    static const std::vector<std::string>& names();
    static std::string_view hits() { return "botsr"; } // bass, open, tap, slap, a rattle of seeds
    static bool isDrum(size_t instrument);
    static bool isStrummed(size_t instrument);
    static bool has(size_t instrument, int pitch);

    static double room(size_t instrument); // how much of it the room throws back

    StereoSound play(size_t instrument, Tone tone);

private:
    StereoSound make(size_t instrument, const Tone& tone);
    StereoSound sample(size_t instrument, const Tone& tone); // as the font has it
    double loudnessOf(size_t instrument, char hit);          // likewise

    std::optional<SoundFont> font_;
    // What was struck before, as long as it rings.
    std::map<std::tuple<size_t, int, char, double>, StereoSound> known_;
    std::map<std::pair<size_t, char>, double> loudness_;
};

}
