#pragma once

#include "goods/products/BillingManagerProductController.h"

namespace game {

// Sells for money.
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
