// Stands beside a product controller and shows its product, or answers to how a purchase went.
#pragma once

#include "goods/products/BaseProductController.h"

namespace game {

class ProductControllerComponent : public Scriptlet {
public:
    Ref<BaseProductController> productController; // by default the one on its own node

    void onStart() override;
    static void describe(Describe<ProductControllerComponent>&);

protected:
    using Product = BaseProductController::Product;
    using Sender = const Ref<BaseProductController>&;

    const Product& product() const { return product_; } // null: there is none, or not yet
    // Once at the start, and with each new product. The base takes it.
    virtual void onProductModelChanged(Sender sender, const Product& previous);
    virtual void purchasingBegan(Sender) {}
    virtual void purchasingCompleted(Sender) {}
    virtual void purchasingFailed(Sender) {}
    virtual void purchasingCanceled(Sender) {}
    void tellShown() const; // that the player sees the product with its price

private:
    Product product_;
};

}
