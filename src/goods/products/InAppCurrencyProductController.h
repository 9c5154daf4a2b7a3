// Sells a product of the catalogue for what the player has in the game. It goes on the button, whose click calls
// tryPurchaseProduct; who can't pay can't press it, and
// a product without a price isn't sold.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/base/Lock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class InAppCurrencyProductController : public Scriptlet {
public:
    std::string defaultProductName;
    Ref<Label> price; // optional
    // The goods aren't the player's to keep: who listens to the purchase hands them out.
    bool modificationsAppliedElsewhere = false;

    std::shared_ptr<ProductModel> product() const { return product_; } // null: the catalogue has none
    void updateProduct(const std::string& productName);
    // Sells these in place of the product's own goods, which stay as the catalogue has them, until the next update.
    void replaceGoods(UDModifications goods) { goods_ = std::move(goods); }
    bool isPurchaseAvailable() const;
    static bool canBuy(
        const std::string& productName); // false: the catalogue has none, or the player has too little
    void tryPurchaseProduct();

    UiEvent purchasingCompleted, purchasingFailed;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<InAppCurrencyProductController>&);

private:
    static std::shared_ptr<ProductModel> find(const std::string& name);
    static bool canPay(const std::shared_ptr<ProductModel>& product);

    std::shared_ptr<ProductModel> product_;
    std::optional<UDModifications> goods_;
    Lock screen_; // while what was bought is being saved
};

}
