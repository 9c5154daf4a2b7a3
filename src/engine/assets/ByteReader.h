// Takes values out of bytes that a ByteWriter wrote. Throws DamagedData where they can't be right; it never reads
// beyond the end.
#pragma once

#include "engine/base/Error.h"

namespace engine {

class DamagedData : public Error {
public:
    using Error::Error;
};

class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}

    uint8_t byte() { return *take(1); }
    uint64_t size();
    int64_t whole();
    double number();
    std::string_view text(); // points into the bytes

    // The number of things that follow. Each takes a byte at least, so a wrong one doesn't get far.
    size_t count();
    size_t left() const { return size_t(end_ - at_); }

private:
    const uint8_t* take(size_t count) {
        if (left() < count) refuse();
        return std::exchange(at_, at_ + count);
    }
    [[noreturn]] static void refuse();

    const uint8_t *at_, *end_;
};

}
