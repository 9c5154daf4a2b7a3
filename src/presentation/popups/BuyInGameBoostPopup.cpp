#include "presentation/popups/BuyInGameBoostPopup.h"

#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "ui/popups/PopupManager.h"

namespace game {

DESCRIBE(BuyInGameBoostPopup) {
    d.base<VexelUIPopup>();
    d.field("boostViewParent", &BuyInGameBoostPopup::boostViewParent);
    d.field("productController", &BuyInGameBoostPopup::productController);
}

void BuyInGameBoostPopup::setup(const std::string& productName) {
    productController->updateProduct(productName);
    showGoods();
}

void BuyInGameBoostPopup::onStart() {
    VexelUIPopup::onStart();
    showGoods();
    auto forget = [this](const Ref<BaseProductController>&) { counters_.release(); };
    productController->purchasingBegan.add({this, &BuyInGameBoostPopup::onBegan});
    productController->purchasingCompleted.add({this, &BuyInGameBoostPopup::onBought});
    productController->purchasingFailed.add({this, forget});
    productController->purchasingCanceled.add({this, forget});
}

void BuyInGameBoostPopup::onBegan(Ref<BaseProductController>) {
    if (auto& product = productController->product())
        counters_ = FlyingRewardDestination::container()->freeze(product->applicableModifications());
}

void BuyInGameBoostPopup::onBought(Ref<BaseProductController>) {
    if (!boostViewParent) return;
    auto popups = PopupManager::instance();
    bool isAboveAnother = popups && popups->popupCount() > 1; // where the boost has its place
    auto flight = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(boostViewParent->node()));
    flight->play({.delay = isAboveAnother ? popups->popupReplaceDelay + 0.1 : 0});
}

void BuyInGameBoostPopup::showGoods() const {
    if (auto& product = productController->product(); product && boostViewParent)
        boostViewParent->show(product->applicableModifications());
}

}
