/*
 * Sells a product for currency of the game. UpdateProduct loads the product and writes its price,
 * onFrame shows whether the player can pay, and TryPurchseProduct checks that again before it
 * applies the changes and raises the event for success or failure. Without a product nothing can
 * be bought.
 */
#include "ui/widgets/InAppCurrencyProductController.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"

namespace game {

DESCRIBE(InAppCurrencyProductController) {
    d.base<Scriptlet>();
    d.field("defaultProductName", &InAppCurrencyProductController::defaultProductName);
    d.field("price", &InAppCurrencyProductController::price);
    d.field("modificationsAppliedElsewhere", &InAppCurrencyProductController::modificationsAppliedElsewhere);
    d.field("PurchasingCompleted", &InAppCurrencyProductController::PurchasingCompleted);
    d.field("PurchasingFailed", &InAppCurrencyProductController::PurchasingFailed);
    d.call("TryPurchseProduct", &InAppCurrencyProductController::TryPurchseProduct);
}

void InAppCurrencyProductController::onStart() {
    // A product that was set before the start stays.
    if (!product_) UpdateProduct(defaultProductName);
}

void InAppCurrencyProductController::UpdateProduct(const std::string& productName) {
    auto manager = D::I<AbstractGEManager>();
    product_ = manager ? manager->getModelManager()->getModel<ProductModel>(productName) : nullptr;
    // These goods belong to the product before; kept, they would be handed out for the new one.
    goods_.reset();
    if (!price || !product_) return;
    int amount = 0;
    // A cost is a negative change, so subtracting gives a positive price: -30 and -20 make 50. A
    // part without a delta counts as 0.
    for (auto& part : product_->inGameCurrencyModifications) amount -= part->change.delta.value_or(0);
    price->text = std::to_string(amount);
}

bool InAppCurrencyProductController::IsPurchaseAvailable() const {
    return product_ && D::I<AbstractGEManager>()->getUserDataManager()->checkUDModificationsApplaying(
                           product_->inGameCurrencyModifications);
}

void InAppCurrencyProductController::onFrame() {
    constexpr Colour enough{1, 1, 1}, tooMuch{1, 0.6f, 0.58f};
    bool canPay = IsPurchaseAvailable();
    if (auto button = node()->get<Button>()) button->interactable = canPay;
    if (price) price->colour = canPay ? enough : tooMuch;
}

void InAppCurrencyProductController::TryPurchseProduct() {
    if (!IsPurchaseAvailable()) return PurchasingFailed.raise();
    auto player = D::I<AbstractGEManager>()->getUserDataManager();
    // A copy, because the goods are appended to it, while the product's own list must go on
    // holding the price alone.
    UDModifications changes = product_->inGameCurrencyModifications;
    if (!modificationsAppliedElsewhere)
        std::ranges::copy(goods_ ? *goods_ : product_->ApplicableModifications(),
                          std::back_inserter(changes));
    player->applayUDModifications(changes);
    PurchasingCompleted.raise();
}

}
