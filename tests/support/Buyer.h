// Buys for money as a button does, and taps what the store asks.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/billing/BillingManager.h"
#include "goods/billing/ToyStoreWindow.h"

namespace game {

// Hands itself to the billing as the observer of a purchase, and writes down what it is told, in
// order, as short lines in heard. A test calls buy(), answers the store's window with tap() and
// compares heard.
class Buyer : public IBillingObserver {
public:
    // The billing was given a reference to this object, so it has to be let go before the buyer is
    // gone. The manager may no longer be there by then.
    ~Buyer() override {
        if (auto billing = D::i<BillingManager>())
            billing->unsubscribePurchasingEvents(*this, PriceType::RealCurrency);
    }

    static std::shared_ptr<ProductModel> find(const std::string& product) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(product);
    }
    void buy(const std::string& product, const Claim& claim = {}) {
        D::i<BillingManager>()->purchaseItem(PriceType::RealCurrency, {find(product), claim}, *this);
    }
    static bool isAsked() { return bool(Scenes::find<ToyStoreWindow>()); }
    // Raises the click directly, without a pointer. With no store window open it does nothing, so
    // ask isAsked() first if that matters.
    static void tap(const char* button) { // "BuyNow" or "Cancel"
        auto window = Scenes::find<ToyStoreWindow>();
        if (window) window->node()->at("Slide/Sheet/" + std::string(button))->get<Button>()->onClick.raise();
    }

    std::vector<std::string> heard; // "gold_pack_1 complete"

    void purchaseComplete(const IPurchasableProduct& product, PriceType) override {
        heard.push_back(product.productName + " complete");
    }
    void purchaseCancelled(const IPurchasableProduct& product, PriceType) override {
        heard.push_back(product.productName + " cancelled");
    }
    void purchaseFailed(const IPurchasableProduct& product, BillingFailReasons, PriceType) override {
        heard.push_back(product.productName + " failed");
    }
    void purchasableItemInformationObtained(const IPurchasableProduct& product, const BaseProductPrice& price,
                                            PriceType) override {
        // The line here ends with the price in place of a word for the outcome.
        heard.push_back(product.productName + " " + price.value);
    }
};

}
