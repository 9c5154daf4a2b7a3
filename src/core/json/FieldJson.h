// Described fields as JSON: scalars as texts and numbers, dates as milliseconds since 1970, lists as arrays, maps and
// described structs as objects. References and calls have no JSON form.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/FieldType.h"

namespace game {

class FieldJson {
public:
    // `place` is the address of a value of the field's C++ type.
    static JSONNode write(const engine::FieldType& type, const void* place);
    // Members that are missing keep their value. Throws BadValue for a scalar of another kind.
    static void read(const engine::FieldType& type, void* place, const JSONNode& json);
};

}
