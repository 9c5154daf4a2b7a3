// Four bytes that show whether a file has changed: each is the exclusive or of every fourth byte.
#pragma once

#include "core/game.h"

namespace game {

class CustomHash {
public:
    static constexpr int SIZE = 4;

    void ProcessBytes(std::span<const uint8_t> bytes) {
        for (uint8_t byte : bytes) current_[pos_++ % SIZE] ^= byte;
    }
    void ProcessStream(std::istream& stream) {
        for (char byte; stream.get(byte);) current_[pos_++ % SIZE] ^= uint8_t(byte);
    }
    const std::array<uint8_t, SIZE>& GetHash() const { return current_; }

private:
    std::array<uint8_t, SIZE> current_{};
    size_t pos_ = 0;
};

}
