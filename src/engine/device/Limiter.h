// The safety net behind the mix: turns a peak down before it comes and gives the volume back slowly, so that nothing is
// ever cut off. It works in blocks and gives back each one late by a block.
#pragma once

#include "engine/device/SoundReader.h"

namespace engine {

class Limiter {
public:
    using Block = std::array<SoundFrame, 64>;

    void pass(Block& block); // takes a block, and leaves the one before in its place

    float gain() const { return gain_; } // 1: nothing was turned down

private:
    static constexpr float ceiling = 0.84f;   // -1.5 dB
    static constexpr float recovery = 0.015f; // of what is missing, in a block: 0.1 s altogether

    Block held_{};
    float room_ = 1; // the highest gain that the held block bears
    float gain_ = 1; // at its first frame
};

}
