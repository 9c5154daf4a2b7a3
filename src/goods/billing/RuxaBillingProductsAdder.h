// What the store sells beside the packs that the parameters name.
#pragma once

#include "goods/billing/IBillingProductsAdder.h"

namespace game {

class RuxaBillingProductsAdder : public IBillingProductsAdder {
public:
    std::vector<std::string> getAdditionalConsumableProducts() const override { return {}; }
    std::vector<std::string> getAdditionalNonConsumableProducts() const override { return {"no_ads"}; }
};

}
