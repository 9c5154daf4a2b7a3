/*
 * Picks an index by subtracting weights from a random value until it is negative.
 */
#include "core/spare/RNGesus.h"

#include "engine/base/Random.h"

namespace game {

int RNGesus::getRandomIndex(const std::vector<float>& weights) {
    float value = Random::shared().value();
    for (size_t i = 0; i + 1 < weights.size(); i++) {
        // With weights 0.2, 0.3, 0.5 a value of 0.4 becomes 0.2, then -0.1: index 1.
        value -= weights[i];
        if (value < 0) return int(i);
    }
    return int(weights.size()) - 1;
}

}
