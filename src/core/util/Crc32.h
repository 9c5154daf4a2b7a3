// The CRC-32 checksum that names the contents of a bundle, the one of ZIP files.
//
//   Crc32 crc;
//   crc.update(block);
//   std::string name = StringTools::byteToHex(crc.getHash());   // "CBF43926" for "123456789"
#pragma once

#include "core/game.h"

namespace game {

class Crc32 {
public:
    static constexpr uint32_t defaultPolynomial = 0xEDB88320;
    static constexpr uint32_t defaultSeed = 0xFFFFFFFF;

    Crc32() : Crc32(defaultPolynomial, defaultSeed) {}
    Crc32(uint32_t polynomial, uint32_t seed);

    void initialize() { hash_ = seed_; } // starts anew
    void update(std::span<const uint8_t> block);
    uint32_t result() const { return ~hash_; }
    std::array<uint8_t, 4> getHash() const; // the most significant byte first

    static uint32_t compute(std::span<const uint8_t> bytes) { return compute(defaultSeed, bytes); }
    static uint32_t compute(uint32_t seed, std::span<const uint8_t> bytes) {
        return compute(defaultPolynomial, seed, bytes);
    }
    static uint32_t compute(uint32_t polynomial, uint32_t seed, std::span<const uint8_t> bytes);

private:
    using Table = std::array<uint32_t, 256>;
    static std::shared_ptr<const Table> initializeTable(uint32_t polynomial);

    std::shared_ptr<const Table> table_;
    uint32_t seed_;
    uint32_t hash_;
};

}
