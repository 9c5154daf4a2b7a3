// Sells for what the player has in the game, and gives what costs nothing. It goes on the button, whose click calls
// tryPurchaseProduct. Who can't pay gets a refusal, which may lead to the shop.
#pragma once

#include "goods/products/BillingManagerProductController.h"

namespace game {

class InAppCurrencyProductController : public BillingManagerProductController {
public:
    bool needsPrice = false; // a product without one isn't sold: its price was lost on the way

    // Whether the product has a price, and the player can pay it.
    bool canBuy() const { return canBuy(product()); }
    static bool canBuy(const std::string& productName);
    void storeEventArgs(ProductEvent& event) const override;

    static void describe(Describe<InAppCurrencyProductController>&);

protected:
    PaidWith paidWith() const override { return PaidWith::Gold; }
    void purchaseProduct() override;
    void onPaid() override;

private:
    static bool canBuy(const Product& product);
};

}
