// How loud people find a sound, in LUFS (ITU-R BS.1770). A single channel counts as it is heard: from both speakers.
#pragma once

#include "packer/Room.h"

namespace packer {

class Loudness {
public:
    Loudness(Samples left, Samples right);

    double loudest(double seconds = 0.1) const; // of any such time; of the shortest for effects
    double whole() const;                       // without its pauses; for music

    // What the wave reaches between its samples, too, in decibels.
    static double truePeak(const StereoSound& sound);
    // What the small loudspeaker of a phone doesn't play, in decibels: next to nothing below 450 Hz comes out of it.
    static double lostOnPhones(const StereoSound& sound);

    static constexpr double silence = -200;

private:
    std::vector<double> powers(size_t length) const; // of blocks of so many samples, each a quarter later

    std::vector<double> sums_; // of the power up to each sample
};

}
