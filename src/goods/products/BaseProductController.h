// Behind every button that sells or gives something: it holds one product and runs one purchase of it at a time. How it is
// paid for is left to the kinds:
//
//   InAppCurrencyProductController   for gold, or for nothing
//   RealCurrencyProductController    for money
//   AdsProductController             for a film
//   ProxyProductController           for whichever the product wants
//
// Before it tells that a purchase is complete, the goods are the player's and saved. What is seen of the product, and what
// follows a refusal, are ProductControllerComponents beside it.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "goods/Events.h"
#include "goods/claims/Claims.h"

namespace game {

class BaseProductController : public Scriptlet {
public:
    using Product = std::shared_ptr<ProductModel>;
    using Listeners = Event<Ref<BaseProductController>>;

    std::string defaultProductName; // the product that it begins with
    std::string context;            // where it stands, for the shop that opens when gold is missing
    bool initOnAwake = true;
    // Somebody else grants the goods. The price and the claim are still this one's.
    bool modificationsAppliedElsewhere = false;
    Claim claim; // what is saved together with the goods; see Claims

    Event<Ref<BaseProductController>, Product> productModelChanged; // with the previous one
    Listeners purchasingBegan, purchasingCompleted, purchasingFailed, purchasingCanceled;

    const Product& product() const { return product_; } // null: the catalogue has none
    void updateProduct(const std::string& productName) { updateProduct(find(productName)); }
    virtual void updateProduct(const Product& product);
    // Sells these in place of the product's own goods, which stay as the catalogue has them, until the next update.
    void replaceGoods(UDModifications goods);

    virtual void tryPurchaseProduct() = 0;
    virtual bool isPurchaseAvailable() const = 0; // a product is set, and none is being bought
    virtual void abortPurchase() = 0; // waits no longer; what comes later is the player's all the same
    virtual bool isPurchasing() const = 0;
    virtual bool isPurchasingCompleted() const = 0;
    virtual bool isAborted() const = 0; // the last purchase: the answer may still come
    virtual bool lockUIDuringPurchase() const { return true; }
    virtual void storeEventArgs(ProductEvent&) const {} // what the events of this product say of it

    void onCreate() override;
    static void describe(Describe<BaseProductController>&);

protected:
    static Product find(const std::string& productName);
    virtual void onProductChanged(const Product& /*previous*/) {}

private:
    Product product_;
    bool isProductModelInited_ = false; // nobody wants the default one any more
};

}
