// Names products that a game sells in stores whatever its parameters say.
#pragma once

#include "core/game.h"

namespace game {

class IBillingProductsAdder {
public:
    virtual ~IBillingProductsAdder() = default;
    virtual std::vector<std::string> getAdditionalConsumableProducts() const = 0;
    virtual std::vector<std::string> getAdditionalNonConsumableProducts() const = 0;
};

}
