// Behind every button that sells or gives something: it holds one product and runs one purchase of it at a time. How it is
// paid for is left to the kinds:
//
//   InAppCurrencyProductController   for gold, or for nothing
//   RealCurrencyProductController    for money
//   AdsProductController             for a film
//   ProxyProductController           for whichever the product wants
//
// Before it tells that a purchase is complete, the goods are the player's and saved.
#pragma once

#include "core/eventbus/GameEventsArgs.h"
#include "engine/base/UiEvent.h"
#include "engine/scene/Scriptlet.h"
#include "goods/claims/Claims.h"

namespace game {

class BaseProductController : public Scriptlet {
public:
    using Product = std::shared_ptr<ProductModel>;
    using Listeners = Event<Ref<BaseProductController>>;

    std::string defaultProductName; // the product that it begins with
    std::string context;            // where it stands, for the shop that opens when gold is missing
    bool initOnAwake = true;
    // The goods aren't the player's to keep, or somebody else grants them.
    bool modificationsAppliedElsewhere = false;
    Claim claim; // what is saved together with the goods; see Claims

    Event<Ref<BaseProductController>, Product> productModelChanged; // with the previous one
    Listeners purchasingBegan, purchasingCompleted, purchasingFailed, purchasingCanceled;

    virtual Product product() const = 0; // null: the catalogue has none
    virtual void updateProduct(const Product& product) = 0;
    void updateProduct(const std::string& productName);
    // Sells these in place of the product's own goods, which stay as the catalogue has them, until the next update.
    virtual void replaceGoods(UDModifications goods) = 0;

    virtual void tryPurchaseProduct() = 0;
    virtual bool isPurchaseAvailable() const = 0; // a product is set, and none is being bought
    virtual void abortPurchase() = 0; // waits no longer; what comes later is the player's all the same
    virtual bool isPurchasing() const = 0;
    virtual bool isPurchasingCompleted() const = 0;
    virtual bool lockUIDuringPurchase() const { return true; }
    virtual void storeEventArgs(GameEventsArgs& args) const = 0; // for the "ProductController." events

    static void describe(Describe<BaseProductController>&);

protected:
    static Product find(const std::string& productName);
};

}
