// The CRC-32 checksum that names the contents of a bundle, the one of ZIP files.
//
//   Crc32 crc;
//   crc.Update(block);
//   std::string name = StringTools::ByteToHex(crc.GetHash());   // "CBF43926" for "123456789"
#pragma once

#include "core/game.h"

namespace game {

class Crc32 {
public:
    static constexpr uint32_t DefaultPolynomial = 0xEDB88320;
    static constexpr uint32_t DefaultSeed = 0xFFFFFFFF;

    Crc32() : Crc32(DefaultPolynomial, DefaultSeed) {}
    Crc32(uint32_t polynomial, uint32_t seed);

    void Initialize() { hash_ = seed_; } // starts anew
    void Update(std::span<const uint8_t> block);
    uint32_t Result() const { return ~hash_; }
    std::array<uint8_t, 4> GetHash() const; // the most significant byte first

    static uint32_t Compute(std::span<const uint8_t> bytes) { return Compute(DefaultSeed, bytes); }
    static uint32_t Compute(uint32_t seed, std::span<const uint8_t> bytes) {
        return Compute(DefaultPolynomial, seed, bytes);
    }
    static uint32_t Compute(uint32_t polynomial, uint32_t seed, std::span<const uint8_t> bytes);

private:
    using Table = std::array<uint32_t, 256>;
    static std::shared_ptr<const Table> InitializeTable(uint32_t polynomial);

    std::shared_ptr<const Table> table_;
    uint32_t seed_;
    uint32_t hash_;
};

}
