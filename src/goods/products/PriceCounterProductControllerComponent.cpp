/*
 * Writes the price of the current product into a label, a text in the world, or both, each time
 * the product changes.
 */
#include "goods/products/PriceCounterProductControllerComponent.h"

#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(PriceCounterProductControllerComponent) {
    d.base<ProductControllerComponent>();
    d.field("_priceLabel", &PriceCounterProductControllerComponent::priceLabel);
    d.field("_priceMesh", &PriceCounterProductControllerComponent::priceMesh);
}

void PriceCounterProductControllerComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    // Without a price the texts keep what they showed before.
    if (!product() || product()->inGameCurrencyModifications.empty()) return;
    auto& change = product()->inGameCurrencyModifications.front()->change;
    // Only the first part of the price is shown. A value goes before a delta, and the sign is
    // dropped: a delta of -150 alone gives 150, neither of them gives 0.
    std::string price = NumberText::of(std::abs(change.value.value_or(change.delta.value_or(0))));
    if (priceLabel) priceLabel->text = price;
    if (priceMesh) priceMesh->text = price;
}

}
