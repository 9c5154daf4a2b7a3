// Sells a thing with another one on top. Both are one payment, and come together or not at all.
#pragma once

#include "goods/products/InAppCurrencyProductController.h"
#include "shop/special/GenericSpecialOfferPopup.h"

namespace game {

class BonusPackSpecialOfferPopup : public GenericSpecialOfferPopup {
public:
    Ref<InAppCurrencyProductController> bonusProductController; // only shows it
    Ref<ResourceViewFactoryMap> bonusResourceFactory;

    using GenericSpecialOfferPopup::setup;
    virtual void setup(std::shared_ptr<SpecialOfferModel> offer, const std::string& productName,
                       const std::string& bonusProductName);
    std::string realCurrencyProduct() const override { return productName_; }
    // The gold in a product, behind a prefix.
    static void setupCoinsText(const Ref<Label>& text, const std::string& productName,
                               const std::string& prefix);

    static void describe(Describe<BonusPackSpecialOfferPopup>&);

private:
    std::string productName_;
};

}
