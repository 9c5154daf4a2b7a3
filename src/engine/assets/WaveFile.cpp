/*
 * Builds the 44 bytes that precede the samples of a sound file, and turns a number into a sample.
 */
#include "engine/assets/WaveFile.h"

namespace engine {

Bytes WaveFile::header(int channels, size_t frames) {
    constexpr int rate = 44100;
    Bytes bytes;
    auto text = [&](std::string_view text) { bytes.insert(bytes.end(), text.begin(), text.end()); };
    auto number = [&](size_t value, int size) {
        // Lowest byte first: 44100 in four bytes becomes 68, 172, 0, 0.
        for (; size; --size, value >>= 8) bytes.push_back(uint8_t(value));
    };
    int frameSize = channels * 2;
    size_t size = frames * size_t(frameSize);
    text("RIFF");
    // Counts what follows this field: the other 36 bytes of the header and the samples.
    number(36 + size, 4);
    text("WAVEfmt ");
    number(16, 4);
    number(1, 2); // plain samples
    number(size_t(channels), 2);
    number(rate, 4);
    number(size_t(rate * frameSize), 4);
    number(size_t(frameSize), 2);
    number(16, 2);
    text("data");
    number(size, 4);
    return bytes;
}

// Clamping comes first, as a louder value wouldn't fit into 16 bits.
int16_t WaveFile::sample(double value) { return int16_t(std::lround(std::clamp(value, -1.0, 1.0) * 32767)); }

}
