// Buys through the billing manager.
#pragma once

#include "goods/billing/BillingManager.h"
#include "goods/products/ProductController.h"

namespace game {

// Subclasses say through paidWith how the price is taken, and may override onPaid to put something
// between payment and completion. An answer is accepted only while isListening_ is set and when
// both product name and price type match.
class BillingManagerProductController : public ProductController, public IBillingObserver {
public:
    void purchaseComplete(const IPurchasableProduct& product, PriceType priceType) override;
    void purchaseCancelled(const IPurchasableProduct& product, PriceType priceType) override;
    void purchaseFailed(const IPurchasableProduct& product, BillingFailReasons reason,
                        PriceType priceType) override;
    void purchasableItemInformationObtained(const IPurchasableProduct&, const BaseProductPrice&,
                                            PriceType) override {}

    void onDestroy() override;
    static void describe(Describe<BillingManagerProductController>&);

protected:
    PriceType priceType() const;
    void purchaseProduct() override;
    virtual void onPaid() { onPurchaseComplete(); }

private:
    // Returns true at most once for a request, because accepting an answer also ends the
    // listening.
    bool takeAnswer(const IPurchasableProduct& product, PriceType priceType);
    void stopListening();

    bool isListening_ = false; // from the request to the answer, also when nobody waits for it any more
};

}
