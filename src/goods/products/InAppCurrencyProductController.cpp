#include "goods/products/InAppCurrencyProductController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(InAppCurrencyProductController) {
    d.base<Scriptlet>();
    d.field("defaultProductName", &InAppCurrencyProductController::defaultProductName)
        .tag("names", "products");
    d.field("price", &InAppCurrencyProductController::price);
    d.field("modificationsAppliedElsewhere", &InAppCurrencyProductController::modificationsAppliedElsewhere);
    d.field("PurchasingCompleted", &InAppCurrencyProductController::purchasingCompleted);
    d.field("PurchasingFailed", &InAppCurrencyProductController::purchasingFailed);
    d.call("TryPurchaseProduct", &InAppCurrencyProductController::tryPurchaseProduct);
}

void InAppCurrencyProductController::onStart() {
    if (!product_) updateProduct(defaultProductName);
}

std::shared_ptr<ProductModel> InAppCurrencyProductController::find(const std::string& name) {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager()->getModel<ProductModel>(name) : nullptr;
}

// A catalogue from a server may have a price that gives something.
static bool takes(const UDModification& part) {
    return part.modelType == &Type::of<ResourceModel>() &&
           part.field_name == ResourceUserData::valueFieldName && !part.change.value &&
           part.change.delta.value_or(0) < 0;
}

bool InAppCurrencyProductController::canPay(const std::shared_ptr<ProductModel>& product) {
    if (!product || product->inGameCurrencyModifications.empty()) return false;
    return std::ranges::all_of(product->inGameCurrencyModifications,
                               [](auto& part) { return takes(*part); }) &&
           D::i<AbstractGEManager>()->getUserDataManager()->checkUDModificationsApplying(
               product->inGameCurrencyModifications);
}

bool InAppCurrencyProductController::canBuy(const std::string& productName) {
    return canPay(find(productName));
}
bool InAppCurrencyProductController::isPurchaseAvailable() const { return canPay(product_); }

void InAppCurrencyProductController::updateProduct(const std::string& productName) {
    product_ = find(productName);
    goods_.reset();
    if (!price || !product_) return;
    int amount = 0;
    for (auto& part : product_->inGameCurrencyModifications) amount -= part->change.delta.value_or(0);
    price->text = std::to_string(amount);
}

void InAppCurrencyProductController::onFrame() {
    constexpr Colour enough{1, 1, 1}, tooMuch{1, 0.6f, 0.58f};
    bool canPay = isPurchaseAvailable();
    if (auto button = node()->get<Button>()) button->interactable = canPay;
    if (price) price->colour = canPay ? enough : tooMuch;
}

void InAppCurrencyProductController::tryPurchaseProduct() {
    if (!isPurchaseAvailable()) return purchasingFailed.raise();
    auto player = D::i<AbstractGEManager>()->getUserDataManager();
    UDModifications goods;
    if (!modificationsAppliedElsewhere) goods = goods_ ? *goods_ : product_->applicableModifications();
    player->pay(product_->inGameCurrencyModifications, goods);
    if (auto screen = D::i<IUILocker>()) screen_ = screen->lockGui();
    player->whenSaved({this, [this] {
                           screen_.release();
                           purchasingCompleted.raise();
                       }});
}

}
