// Sells for money.
#pragma once

#include "goods/products/BillingManagerProductController.h"

namespace game {

class RealCurrencyProductController : public BillingManagerProductController {
public:
    static constexpr const char* noInternetPopup = "NoInternetPopup/NoInternetPopup";

    bool lockUIDuringPurchase() const override;
    void storeEventArgs(ProductEvent& event) const override;

    static void describe(Describe<RealCurrencyProductController>&);

protected:
    PaidWith paidWith() const override { return PaidWith::Money; }
    void purchaseProduct() override;
};

}
