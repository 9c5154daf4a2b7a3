// Writes what is heard into a .wav file.
#pragma once

#include "engine/device/SoundReader.h"

namespace engine {

class SoundRecorder {
public:
    explicit SoundRecorder(const std::string& file);
    ~SoundRecorder();
    SoundRecorder(const SoundRecorder&) = delete;

    void write(std::span<const SoundFrame> frames);

private:
    void writeHeader();

    std::ofstream out_;
    size_t count_ = 0;
};

}
