// A sound as a picture: time runs to the right, pitch upwards from 50 Hz to 16 kHz, the bright is loud. Thin lines stand
// at 100 Hz, 1 and 10 kHz, and at the ticks of time. A loop is shown from its middle to its middle, so that its seam
// would be seen in the centre.
#pragma once

#include "engine/assets/Picture.h"
#include "packer/Room.h"

namespace packer {

class Spectrogram {
public:
    static engine::Picture draw(const StereoSound& sound, bool isLoop);

    static double tick(double seconds); // the time between two lines
    // The power between two frequencies as a share of all, in decibels.
    static double share(const StereoSound& sound, double low, double high);
};

}
