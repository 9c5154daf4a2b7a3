// Sells the product with the name of the boost's resource, and asks nobody.
#pragma once

#include "goods/products/InAppCurrencyProductController.h"
#include "presentation/boosts/BoostShop.h"

namespace game {

class SimpleBoostShop : public BoostShop {
public:
    static void describe(Describe<SimpleBoostShop>&);

protected:
    void tryPurchaseBoost(const Ref<Boost>& boost) override;

private:
    std::map<std::string, Ref<InAppCurrencyProductController>> boostProductControllers_; // by resource
};

}
