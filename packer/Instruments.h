// The instruments of the island: sums of sines that fade, high ones first; loud notes are brighter.
#pragma once

#include "packer/Filter.h"

namespace packer {

class Instruments {
public:
    struct Tone {
        int pitch = 0;      // in semitones, c4 is 60
        char hit = 0;       // on the hand drum instead: b o t s r
        double seconds = 1; // how long it is held
        double force = 0.6; // 0 to 1
        double tremble = 0; // -1 to 1: no two long notes tremble alike
    };

    static const std::vector<std::string>& names();
    static std::string_view hits() { return "botsr"; } // bass, open, tap, slap, a rattle of seeds
    static bool isDrum(size_t instrument);
    static bool isStrummed(size_t instrument);
    static bool has(size_t instrument, int pitch);

    static double room(size_t instrument); // how much of it the room throws back

    Samples play(size_t instrument, Tone tone);

private:
    std::map<std::tuple<size_t, int, char, double>, Samples>
        known_; // what was struck before, as long as it rings
};

}
