// Stands for two buttons, one for gold and one for money: the one that fits the product is seen, and does the work.
#pragma once

#include "goods/products/BaseProductController.h"

namespace game {

// Answers purchase queries from the controller that is current and raises the purchase events in
// its own name, so that those outside deal with a single controller.
class ProxyProductController : public BaseProductController {
public:
    Ref<BaseProductController> inAppProductController, realProductController;

    using BaseProductController::updateProduct;
    void updateProduct(const Product& product) override;
    void tryPurchaseProduct() override;
    // While current_ is null nothing can be bought: this answers false, and so do the three state
    // queries below.
    bool isPurchaseAvailable() const override { return current_ && current_->isPurchaseAvailable(); }
    void abortPurchase() override;
    bool isPurchasing() const override { return current_ && current_->isPurchasing(); }
    bool isPurchasingCompleted() const override { return current_ && current_->isPurchasingCompleted(); }
    bool isAborted() const override { return current_ && current_->isAborted(); }
    void storeEventArgs(ProductEvent& event) const override;

    static void describe(Describe<ProxyProductController>&);

protected:
    void onProductChanged(const Product& previous) override;

private:
    void switchTo(const Ref<BaseProductController>& controller);
    template<class Change> void forEachEvent(Change change);
    // The four tell methods pass this proxy as the sender, so listeners see the controller they
    // subscribed to and not the inner one.
    void tellBegan() { purchasingBegan.raise(this); }
    void tellCompleted() { purchasingCompleted.raise(this); }
    void tellFailed() { purchasingFailed.raise(this); }
    void tellCanceled() { purchasingCanceled.raise(this); }

    // Null as long as none is chosen, so check it before each use.
    Ref<BaseProductController> current_;
};

}
