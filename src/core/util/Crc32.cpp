/*
 * Computes a CRC-32 byte by byte through a table of 256 precomputed steps. The constructor picks
 * the table and starts the hash at the seed; update can be called for block after block, and
 * result inverts the hash, which getHash splits into bytes.
 */
#include "core/util/Crc32.h"

namespace game {

std::shared_ptr<const Crc32::Table> Crc32::initializeTable(uint32_t polynomial) {
    auto build = [](uint32_t polynomial) {
        auto table = std::make_shared<Table>();
        for (uint32_t i = 0; i < table->size(); i++) {
            uint32_t entry = i;
            // The shift binds tighter than the exclusive or: (entry >> 1) ^ polynomial.
            for (int bit = 0; bit < 8; bit++) entry = entry & 1 ? entry >> 1 ^ polynomial : entry >> 1;
            (*table)[i] = entry;
        }
        return table;
    };
    // Built once and shared; another polynomial costs a new table per instance.
    static const auto usual = build(defaultPolynomial);
    return polynomial == defaultPolynomial ? usual : build(polynomial);
}

Crc32::Crc32(uint32_t polynomial, uint32_t seed)
    : table_(initializeTable(polynomial)), seed_(seed), hash_(seed) {}

void Crc32::update(std::span<const uint8_t> block) {
    for (uint8_t byte : block) hash_ = hash_ >> 8 ^ (*table_)[(hash_ ^ byte) & 0xFF];
}

std::array<uint8_t, 4> Crc32::getHash() const {
    uint32_t result = this->result();
    return {uint8_t(result >> 24), uint8_t(result >> 16), uint8_t(result >> 8), uint8_t(result)};
}

uint32_t Crc32::compute(uint32_t polynomial, uint32_t seed, std::span<const uint8_t> bytes) {
    Crc32 crc(polynomial, seed);
    crc.update(bytes);
    return crc.result();
}

}
