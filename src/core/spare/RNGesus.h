// Random choice by weight. Main thread only.
#pragma once

#include "core/game.h"

namespace game {

class IRandomStruct {
public:
    virtual ~IRandomStruct() = default;
    virtual float probability() const = 0;
};

class RNGesus {
public:
    // The weights are parts of 1; the last one takes what the others leave. -1 for an empty list.
    static int getRandomIndex(const std::vector<float>& weights);
    template<std::derived_from<IRandomStruct> T>
    static int getRandomIndex(const std::vector<std::shared_ptr<T>>& items) {
        std::vector<float> weights;
        for (auto& item : items) weights.push_back(item->probability());
        return getRandomIndex(weights);
    }
};

}
