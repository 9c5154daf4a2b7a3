// A described bool, number or text as a value of whatever tree is written; nothing for fields of other kinds.
#pragma once

#include "engine/base/FieldType.h"
#include "engine/base/Value.h"

namespace engine {

template<class Tree> std::optional<Tree> plainValue(const FieldType& type, const void* place) {
    switch (type.kind) {
    case FieldKind::Bool:
        return type.get(place).as<bool>();
    case FieldKind::Whole:
    case FieldKind::Enum:
        return type.get(place).as<int64_t>();
    case FieldKind::Number:
        return type.get(place).as<double>();
    case FieldKind::Text:
        return type.get(place).as<std::string>();
    default:
        return {};
    }
}

}
