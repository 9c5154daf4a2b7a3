#include "goods/products/ProductControllerComponent.h"

#include "core/eventbus/GameEvents.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(ProductControllerComponent) {
    d.base<Scriptlet>();
    d.field("productController", &ProductControllerComponent::productController);
}

template<class Change> void ProductControllerComponent::forEachEvent(Change change) {
    using Self = ProductControllerComponent;
    change(productController->productModelChanged, &Self::onProductModelChanged);
    change(productController->purchasingBegan, &Self::purchasingBegan);
    change(productController->purchasingCompleted, &Self::purchasingCompleted);
    change(productController->purchasingFailed, &Self::purchasingFailed);
    change(productController->purchasingCanceled, &Self::purchasingCanceled);
}

void ProductControllerComponent::onStart() {
    if (!productController) productController = node()->get<BaseProductController>();
    if (!productController) return;
    forEachEvent([this](auto& event, auto method) { event.add({this, method}); });
    onProductModelChanged(productController, nullptr);
}

void ProductControllerComponent::onDestroy() {
    if (productController) forEachEvent([this](auto& event, auto method) { event.remove({this, method}); });
}

void ProductControllerComponent::onProductModelChanged(Sender sender, const Product&) {
    product_ = sender->product();
}

void ProductControllerComponent::tellShown() const {
    if (!productController->isActive()) return;
    ProductShown event;
    productController->storeEventArgs(event);
    notify(event);
}

}
