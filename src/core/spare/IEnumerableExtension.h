// Compares lists whose order doesn't matter.
#pragma once

#include "core/game.h"

namespace game {

class IEnumerableExtension {
public:
    // Doesn't depend on the order.
    template<class List> static size_t getElementsHashCode(const List& list) {
        size_t hash = std::size(list);
        for (const auto& element : list) hash ^= std::hash<std::decay_t<decltype(element)>>()(element);
        return hash;
    }
};

}
