// Four bytes that show whether a file has changed: each is the exclusive or of every fourth byte.
#pragma once

#include "core/game.h"

namespace game {

class CustomHash {
public:
    static constexpr int size = 4;

    void processBytes(std::span<const uint8_t> bytes) {
        for (uint8_t byte : bytes) current_[pos_++ % size] ^= byte;
    }
    void processStream(std::istream& stream) {
        for (char byte; stream.get(byte);) current_[pos_++ % size] ^= uint8_t(byte);
    }
    const std::array<uint8_t, size>& getHash() const { return current_; }

private:
    std::array<uint8_t, size> current_{};
    size_t pos_ = 0;
};

}
