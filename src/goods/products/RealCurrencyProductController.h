// Sells for money. It frees the player when the store doesn't answer, and says so, as it does when a purchase fails.
#pragma once

#include "goods/products/BillingManagerProductController.h"

namespace game {

class RealCurrencyProductController : public BillingManagerProductController {
public:
    static constexpr const char* noInternetPopup = "NoInternetPopup/NoInternetPopup";

    bool lockUIDuringPurchase() const override;
    void storeEventArgs(ProductEvent& event) const override;

    void onCreate() override;
    static void describe(Describe<RealCurrencyProductController>&);

protected:
    PaidWith paidWith() const override { return PaidWith::Money; }
    void purchaseProduct() override;

private:
    template<class Component> void bringAlong();
};

}
