/*
 * Connects a component to a product controller: onStart finds the controller and subscribes to its
 * events, which subclasses handle by overriding the methods. product_ holds the latest product for
 * them.
 */
#include "goods/products/ProductControllerComponent.h"

#include "core/eventbus/GameEvents.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(ProductControllerComponent) {
    d.base<Scriptlet>();
    d.field("productController", &ProductControllerComponent::productController);
}

void ProductControllerComponent::onStart() {
    // A controller set in the scene data goes first; otherwise the one on the same node is taken.
    if (!productController) productController = node()->get<BaseProductController>();
    if (!productController) return;
    using Self = ProductControllerComponent;
    listen(productController->productModelChanged, {this, &Self::onProductModelChanged});
    listen(productController->purchasingBegan, {this, &Self::purchasingBegan});
    listen(productController->purchasingCompleted, {this, &Self::purchasingCompleted});
    listen(productController->purchasingFailed, {this, &Self::purchasingFailed});
    listen(productController->purchasingCanceled, {this, &Self::purchasingCanceled});
    // Catches up with a product that was set before the subscription; there is no previous one to
    // pass.
    onProductModelChanged(productController, nullptr);
}

void ProductControllerComponent::onProductModelChanged(Sender sender, const Product&) {
    // Overrides call this first, or they would work with the old product.
    product_ = sender->product();
}

void ProductControllerComponent::tellShown() const {
    // Needs a controller, so call it only after onStart has found one. An inactive controller
    // counts as not shown.
    if (!productController->isActive()) return;
    ProductShown event;
    productController->storeEventArgs(event);
    notify(event);
}

}
