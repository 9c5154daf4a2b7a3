/*
 * Appends values in the form that ByteReader decodes; a change here needs the same change there.
 */
#include "engine/assets/ByteWriter.h"

namespace engine {

void ByteWriter::size(uint64_t value) {
    // The top bit says that more follows: 300 becomes 0xac 0x02.
    for (; value >= 0x80; value >>= 7) byte(uint8_t(value | 0x80));
    byte(uint8_t(value));
}

// Moves the sign to the lowest bit, so -2 becomes 3 and stays short.
void ByteWriter::whole(int64_t value) { size(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }

void ByteWriter::number(double value) {
    auto* raw = reinterpret_cast<const uint8_t*>(&value);
    bytes.insert(bytes.end(), raw, raw + sizeof value);
}

void ByteWriter::text(std::string_view value) {
    size(value.size());
    bytes.insert(bytes.end(), value.begin(), value.end());
}

}
