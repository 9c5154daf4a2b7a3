// Gives one more thing, which is taken when the popup closes.
#pragma once

#include "goods/products/InAppCurrencyProductController.h"
#include "shop/special/GenericSpecialOfferPopup.h"

namespace game {

class AdditionalRewardPopup : public GenericSpecialOfferPopup {
public:
    Ref<InAppCurrencyProductController> inAppCurrencyProductController;

    void setup(std::shared_ptr<SpecialOfferModel> offer) override;
    void objectiveInit(const PopupArguments& arguments) override; // or with the name of the product
    void onCloseButton() override;

    static void describe(Describe<AdditionalRewardPopup>&);

private:
    void initProductController(const std::string& productName);
};

}
