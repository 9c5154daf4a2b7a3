// The JSON tree as bytes: for each node a tag and its content, numbers with the low byte first. A scalar that reads
// like a number or a bool becomes one, and is written without quotation marks from then on.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Bytes.h"

namespace game {

enum class JSONBinaryTag : uint8_t { Array = 1, Class, Value, IntValue, DoubleValue, BoolValue, FloatValue };

class JSONBinary {
public:
    static Bytes serialize(const JSONNode& node);
    // Throws JSONError for an unknown tag or too deep a tree, DamagedData when the bytes end too early.
    static JSONNode deserialize(std::span<const uint8_t> bytes);
};

}
