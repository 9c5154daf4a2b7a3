/*
 * Decodes values by moving one position through the bytes, so calls must follow the order of
 * writing. take() checks the bounds for all of them.
 */
#include "engine/assets/ByteReader.h"

namespace engine {

uint64_t ByteReader::size() {
    uint64_t value = 0;
    // Seven bits a byte, lowest first: 0xac 0x02 gives 44 + (2 << 7) = 300. After ten bytes
    // without an end it is refused.
    for (int shift = 0; shift < 64; shift += 7) {
        uint8_t next = byte();
        value |= uint64_t(next & 0x7f) << shift;
        if (next < 0x80) return value;
    }
    refuse();
}

int64_t ByteReader::whole() {
    uint64_t value = size();
    // Even numbers are 0 and up, odd ones below zero: 4 gives 2, 3 gives -2.
    return int64_t(value >> 1 ^ -(value & 1));
}

double ByteReader::number() {
    double value;
    std::memcpy(&value, take(sizeof value), sizeof value);
    return value;
}

std::string_view ByteReader::text() {
    size_t length = count();
    return {reinterpret_cast<const char*>(take(length)), length};
}

size_t ByteReader::count() {
    uint64_t value = size();
    if (value > left()) refuse();
    return size_t(value);
}

void ByteReader::refuse() { throw DamagedData("the data is damaged"); }

}
