// Runs a purchase from the tap to its end: it keeps the player's fingers off the screen until the goods are saved, and tells
// everybody how it went. The kinds hand the product to whoever takes the price.
#pragma once

#include "engine/base/Lock.h"
#include "engine/base/UiEvent.h"
#include "goods/products/BaseProductController.h"

namespace game {

class ProductController : public BaseProductController {
public:
    bool availableMultiplePurchase = false; // else it sells once
    UiEvent onPurchaseBeginActions, onPurchaseCompleteActions, onPurchaseFailedActions,
        onPurchaseCanceledActions;

    using BaseProductController::updateProduct;
    void updateProduct(const Product& product) override; // not while one is being bought
    void tryPurchaseProduct() override;
    bool isPurchaseAvailable() const override;
    void abortPurchase() override;
    bool isPurchasing() const override { return isPurchasing_; }
    bool isPurchasingCompleted() const override { return isPurchasingCompleted_; }
    bool isAborted() const override { return isAborted_; }
    void storeEventArgs(ProductEvent& event) const override;

    void onDestroy() override;
    static void describe(Describe<ProductController>&);

protected:
    enum class PaidWith { Gold, Money, Film };
    virtual PaidWith paidWith() const = 0;
    Product sold() const;               // with the goods that this controller gives
    virtual void purchaseProduct() = 0; // one of the next three has to follow, maybe at once
    void onPurchaseComplete();          // also after it was aborted
    void onPurchaseCancelled();
    void onPurchaseFailed();

private:
    void onPurchasingBegan();
    void endPurchasing();
    template<class E> void tell() const;

    bool isPurchasing_ = false, isPurchasingCompleted_ = false, isAborted_ = false;
    Lock screen_;
};

}
