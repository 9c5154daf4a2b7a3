// The price in money, as the store writes it for the player's country. Until it is known, something turns in its place, or "…"
// stands there.
#pragma once

#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"
#include "goods/billing/BillingManager.h"
#include "goods/products/ProductControllerComponent.h"

namespace game {

class RealPriceViewProductControllerComponent : public ProductControllerComponent, public IBillingObserver {
public:
    Ref<WorldText> priceLabel;
    Ref<Label> priceLabel2, priceLabelUI; // the first has the place of the loader
    bool usePriceLabelTemplate = false, localizePriceLabelTemplate = false;
    std::string priceLabelTemplate; // "{0}" is the price
    std::string loaderResource = "Blueprints/PriceLoader";

    void purchaseComplete(const IPurchasableProduct&, PriceType) override {}
    void purchaseCancelled(const IPurchasableProduct&, PriceType) override {}
    void purchaseFailed(const IPurchasableProduct&, BillingFailReasons, PriceType) override {}
    void purchasableItemInformationObtained(const IPurchasableProduct& product, const BaseProductPrice& price,
                                            PriceType priceType) override;

    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<RealPriceViewProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    virtual void updateRealPriceView(const std::string& price); // empty: it isn't known
    void showLoader(const Ref<Label>& label);

private:
    void ask();
    void stopAsking();

    Ref<SceneNode> priceLoader_;
    std::vector<Ref<SceneNode>> createdLoaders_;
    double nextQuestion_ = 0; // while it isn't known
    bool isKnown_ = false;
};

}
