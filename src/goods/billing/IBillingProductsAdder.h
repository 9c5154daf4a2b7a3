#pragma once

#include "core/game.h"

namespace game {

// Names products that a game sells in stores whatever its parameters say.
class IBillingProductsAdder {
public:
    virtual ~IBillingProductsAdder() = default;
    virtual std::vector<std::string> getAdditionalConsumableProducts() const = 0;
    virtual std::vector<std::string> getAdditionalNonConsumableProducts() const = 0;
};

}
