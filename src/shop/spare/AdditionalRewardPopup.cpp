/*
 * Shows one extra product in an offer's popup and tries to buy it when the popup closes. The name
 * comes from the offer's first product or from the first popup argument, and both ways end in
 * initProductController.
 */
#include "shop/spare/AdditionalRewardPopup.h"

#include "shop/special/SpecialOfferSale.h"

namespace game {

DESCRIBE(AdditionalRewardPopup) {
    d.base<GenericSpecialOfferPopup>();
    d.field("InAppCurrencyProductController", &AdditionalRewardPopup::inAppCurrencyProductController);
}

void AdditionalRewardPopup::setup(std::shared_ptr<SpecialOfferModel> offer) {
    if (!offer->productNames().empty()) initProductController(offer->productNames()[0].left);
}

void AdditionalRewardPopup::objectiveInit(const PopupArguments& arguments) {
    GenericSpecialOfferPopup::objectiveInit(arguments);
    if (!arguments.empty() && arguments[0].is<std::string>())
        initProductController(arguments[0].as<std::string>());
}

void AdditionalRewardPopup::initProductController(const std::string& productName) {
    auto product = productName.empty() ? nullptr : SpecialOfferSale::find(productName);
    // With an empty or unknown name, or without a controller, the node isn't switched on.
    if (!product || !inAppCurrencyProductController) return;
    inAppCurrencyProductController->updateProduct(product);
    makeRewardView(product, resourceFactory);
    inAppCurrencyProductController->node()->setActive(true);
}

void AdditionalRewardPopup::onCloseButton() {
    // The purchase is tried first, while the popup is still there, and only then does the base
    // close it.
    if (inAppCurrencyProductController && inAppCurrencyProductController->isPurchaseAvailable())
        inAppCurrencyProductController->tryPurchaseProduct();
    GenericSpecialOfferPopup::onCloseButton();
}

}
