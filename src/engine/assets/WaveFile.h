// The plainest kind of sound file: 16 bits a sample, 44,100 frames a second.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

class WaveFile {
public:
    static Bytes header(int channels, size_t frames); // stands before the samples
    static int16_t sample(double value);              // of -1 to 1
};

}
