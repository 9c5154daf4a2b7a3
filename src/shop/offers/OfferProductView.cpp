/*
 * Shows one product of an offer and sells it. The product and its full-price counterpart go to two
 * controllers, and the discount is then worked out from what these hold, so they must be filled
 * first. A click starts the purchase through the first controller, and its purchasingCompleted
 * event changes what is visible. The derived views differ only in the kind of label they write to.
 */
#include "shop/offers/OfferProductView.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "shop/offers/ProductIconFactory.h"

namespace game {

DESCRIBE(OfferProductView) {
    d.base<Scriptlet>();
    d.field("productController", &OfferProductView::productController);
    d.field("fullPriceProductController", &OfferProductView::fullPriceProductController);
    d.field("iconParent", &OfferProductView::iconParent);
    d.field("oldPriceLabel", &OfferProductView::oldPriceLabel);
    d.field("objectsToShowOnBought", &OfferProductView::objectsToShowOnBought);
    d.field("objectsToHideOnBought", &OfferProductView::objectsToHideOnBought);
    d.call("OnPurchaseButtonClicked", &OfferProductView::onPurchaseButtonClicked);
}
DESCRIBE(UIOfferProductView) {
    d.base<OfferProductView>();
    d.field("discountLabels", &UIOfferProductView::discountLabels);
}
DESCRIBE(NGUIOfferProductView) {
    d.base<OfferProductView>();
    d.field("discountLabels", &NGUIOfferProductView::discountLabels);
}

void OfferProductView::onStart() {
    listen(productController->purchasingCompleted, {this, &OfferProductView::onOfferBought});
}

void OfferProductView::setup(const OfferProduct& product) {
    offerProduct_ = product;
    productController->updateProduct(product.productModel);
    if (fullPriceProductController) fullPriceProductController->updateProduct(product.fullPriceProductModel);
    int discount = calculateDiscount();
    // Below 1 there is no saving to show, be it that a price is unknown or that this one is as
    // high, so the product's own text stands in. The old price is hidden in the same cases.
    setDiscountLabelsText(discount < 1 ? product.localizedDiscountBlobText() : Text::toText(discount) + "%");
    if (oldPriceLabel) oldPriceLabel->setActive(discount >= 1);
    if (iconParent) ProductIconFactory::createIcon(product, iconParent);
}

int OfferProductView::calculateDiscount() const {
    auto billing = D::i<BillingManager>();
    if (!billing || !fullPriceProductController) return 0;
    auto priceOf = [&](const BaseProductController::Product& product) {
        auto price = billing->getProductPrice(product);
        // A missing price, or one that isn't a number, becomes 0 and so gives no discount below.
        return price ? double(StringTools::floatTryParse(price->numericValue).value_or(0)) : 0;
    };
    double price = priceOf(productController->product()),
           full = priceOf(fullPriceProductController->product());
    // At 4.99 against 9.99 this is 100 - 49.95 = 50.05, which is rounded to 50. The test for full
    // also keeps the division from a zero.
    return price > 0 && full > 0 ? roundFive(100 - price * 100 / full) : 0;
}

// Cuts down to whole fives, then adds one more if at least half a step is left. 47.5 gives 45 with
// 2.5 over, so 50; 47.4 stays at 45.
int OfferProductView::roundFive(double value) {
    int fives = int(value / 5);
    return fives * 5 + (value - fives * 5 >= 2.5 ? 5 : 0);
}

void OfferProductView::onPurchaseButtonClicked() {
    if (productController->isPurchaseAvailable()) productController->tryPurchaseProduct();
}

void OfferProductView::onOfferBought() {
    for (auto& object : objectsToHideOnBought) object->setActive(false);
    for (auto& object : objectsToShowOnBought) object->setActive(true);
}

// Serves both kinds of label, as each has a text. Empty references are skipped.
template<class Labels> static void write(const Labels& labels, const std::string& text) {
    for (auto& label : labels)
        if (label) label->text = text;
}

void UIOfferProductView::setDiscountLabelsText(const std::string& text) { write(discountLabels, text); }
void NGUIOfferProductView::setDiscountLabelsText(const std::string& text) { write(discountLabels, text); }

}
