// The SHA-256 checksum, which nobody can forge.
//
//   Sha256 sum;
//   sum.update(block);
//   sum.text();          "ba7816bf…" for "abc": 64 digits in small letters
#pragma once

#include "core/game.h"

namespace game {

class Sha256 {
public:
    static std::string of(std::string_view text);

    void update(std::span<const uint8_t> block);
    std::string text() const; // of all blocks so far

private:
    void mix(const uint8_t* chunk);

    static constexpr size_t chunkSize = 64;
    std::array<uint32_t, 8> state_{0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                   0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};
    std::array<uint8_t, chunkSize> rest_{}; // what doesn't fill a chunk yet
    uint64_t length_ = 0;
};

}
