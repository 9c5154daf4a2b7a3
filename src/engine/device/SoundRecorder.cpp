/*
 * Writes 16-bit stereo samples behind a header that is written twice: at first to hold its place,
 * with a count of 0, and again over it in the destructor, when count_ is final.
 */
#include "engine/device/SoundRecorder.h"

#include "engine/assets/WaveFile.h"
#include "engine/base/Log.h"

namespace engine {

SoundRecorder::SoundRecorder(const std::string& file) : out_(file, std::ios::binary) {
    if (!out_) Log::error(file + " can't be written");
    writeHeader();
}

SoundRecorder::~SoundRecorder() {
    out_.seekp(0);
    writeHeader(); // now that the length is known
}

void SoundRecorder::write(std::span<const SoundFrame> frames) {
    std::vector<int16_t> samples;
    for (auto& frame : frames)
        samples.insert(samples.end(), {WaveFile::sample(frame.left), WaveFile::sample(frame.right)});
    out_.write(reinterpret_cast<const char*>(samples.data()),
               std::streamsize(samples.size() * sizeof(int16_t)));
    // Counts frames, not samples: a frame is two samples, and the header gets the 2 separately.
    count_ += frames.size();
}

void SoundRecorder::writeHeader() {
    Bytes header = WaveFile::header(2, count_);
    out_.write(reinterpret_cast<const char*>(header.data()), std::streamsize(header.size()));
}

}
