// Sells for money where no store is wanted, as in tests: every purchase succeeds, and prices are made up.
#pragma once

#include "goods/billing/BaseBillingProvider.h"

namespace game {

class TestBillingProvider : public BaseBillingProvider {
public:
    void initiatePurchase(const Purchase& purchase) override;
    std::optional<BaseProductPrice> getProductPrice(const std::shared_ptr<ProductModel>& product) override;
    PurchasingAvailability isPurchasingAvailable() override { return {}; }

private:
    void complete(const std::shared_ptr<ProductModel>& product, const std::string& transaction);

    std::map<std::string, float> priceDictionary_; // that were made up, by product
};

}
