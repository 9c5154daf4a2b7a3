// One thing that an offer sells, with its price here, its price in the shop, and how much is saved. What it holds is shown by the
// OfferCard beside it.
#pragma once

#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"
#include "goods/products/RealCurrencyProductController.h"
#include "shop/offers/OfferProduct.h"

namespace game {

class OfferProductView : public Scriptlet {
public:
    Ref<RealCurrencyProductController> productController,
        fullPriceProductController;           // the second may be absent
    Ref<SceneNode> iconParent, oldPriceLabel; // likewise
    std::vector<Ref<SceneNode>> objectsToShowOnBought, objectsToHideOnBought;

    void setup(const OfferProduct& product);
    const OfferProduct& offerProduct() const { return offerProduct_; }

    // Percent, in steps of five. 0: the store hasn't told both prices, or the thing costs as much.
    int calculateDiscount() const;
    static int roundFive(double value);

    void onPurchaseButtonClicked();
    void onOfferBought(); // a tick in place of the price

    void onStart() override;
    static void describe(Describe<OfferProductView>&);

protected:
    virtual void setDiscountLabelsText(const std::string& text) = 0;

private:
    OfferProduct offerProduct_;
};

class UIOfferProductView : public OfferProductView {
public:
    std::vector<Ref<Label>> discountLabels;
    static void describe(Describe<UIOfferProductView>&);

protected:
    void setDiscountLabelsText(const std::string& text) override;
};

// The same for labels in the world.
class NGUIOfferProductView : public OfferProductView {
public:
    std::vector<Ref<WorldText>> discountLabels;
    static void describe(Describe<NGUIOfferProductView>&);

protected:
    void setDiscountLabelsText(const std::string& text) override;
};

}
