// Puts values into bytes that a ByteReader takes out again in the same order.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

class ByteWriter {
public:
    void byte(uint8_t value) { bytes.push_back(value); }
    void size(uint64_t value); // small ones take one byte
    void whole(int64_t value); // so do small ones below zero
    void number(double value);
    void text(std::string_view value);

    Bytes bytes;
};

}
