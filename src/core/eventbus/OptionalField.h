// For the DESCRIBE of a game event: an argument that is only there when it has a value.
#pragma once

#include "engine/base/Describe.h"

namespace game {

template<class E, class T> void optionalField(Describe<E>& d, const char* name, std::optional<T> E::*member) {
    d.field(
        name,
        [member](const E* event) {
            auto& value = event->*member;
            return value ? Value(*value) : Value();
        },
        [member](E* event, const Value& value) {
            event->*member = value ? std::optional(value.to<T>()) : std::nullopt;
        });
}

}
