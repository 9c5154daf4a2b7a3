// Sells for what the player has in the game, or gives what has no price. Each purchase is over when initiatePurchase()
// returns.
#pragma once

#include "goods/billing/BaseBillingProvider.h"

namespace game {

class LocalCurrencyBillingProvider : public BaseBillingProvider {
public:
    void initiatePurchase(const Purchase& purchase) override;
    std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>& product) override;
    PurchasingAvailability isPurchasingAvailable() override { return {}; }
};

}
