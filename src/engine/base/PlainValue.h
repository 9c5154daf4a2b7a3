// A described bool, number or text as a value of whatever tree is written; nothing for fields of other kinds.
#pragma once

#include "engine/base/FieldType.h"
#include "engine/base/Value.h"

namespace engine {

template<class Tree> std::optional<Tree> plainValue(const FieldType& type, const void* place) {
    const Value value = type.get(place);
    switch (type.kind) {
    case FieldKind::Bool:
        return value.as<bool>();
    case FieldKind::Whole:
    case FieldKind::Enum:
        return value.as<int64_t>();
    case FieldKind::Number:
        return value.as<double>();
    case FieldKind::Text:
        return value.as<std::string>();
    default:
        return {};
    }
}

}
