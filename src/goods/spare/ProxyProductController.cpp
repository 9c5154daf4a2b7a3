/*
 * Acts as one controller in front of two, of which one at a time is current: the in-game one for
 * products with a price in the game, otherwise the one for money. switchTo() moves both the
 * visibility and the event handlers, so that what the current one reports is told on as the
 * proxy's own. Purchases, aborts and event data are passed to it.
 */
#include "goods/spare/ProxyProductController.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(ProxyProductController) {
    d.base<BaseProductController>();
    d.field("inAppProductController", &ProxyProductController::inAppProductController);
    d.field("realProductController", &ProxyProductController::realProductController);
}

// Without a product it shows the button for money, which waits for one, and keeps its own.
void ProxyProductController::updateProduct(const Product& product) {
    // A switch in mid-purchase would remove the handlers, and the outcome wouldn't reach those who
    // listen to the proxy.
    if (isPurchasing()) return;
    product ? BaseProductController::updateProduct(product) : switchTo(realProductController);
}

void ProxyProductController::onProductChanged(const Product&) {
    switchTo(product()->inGameCurrencyModifications.empty() ? realProductController : inAppProductController);
    // Follows the switch, so the controller that gets the product is already active and heard.
    if (current_) current_->updateProduct(product());
}

template<class Change> void ProxyProductController::forEachEvent(Change change) {
    // Adding and removing share this list, so the two can't drift apart. current_ must not be null
    // here.
    change(current_->purchasingBegan, &ProxyProductController::tellBegan);
    change(current_->purchasingCompleted, &ProxyProductController::tellCompleted);
    change(current_->purchasingFailed, &ProxyProductController::tellFailed);
    change(current_->purchasingCanceled, &ProxyProductController::tellCanceled);
}

void ProxyProductController::switchTo(const Ref<BaseProductController>& controller) {
    // Without this, choosing the same controller twice would take it off and put it on again for
    // nothing.
    if (controller == current_) return;
    if (current_) {
        // Must come before current_ changes, as forEachEvent() works on whatever it points to.
        forEachEvent([this](auto& event, auto tell) { event.remove({this, tell}); });
        current_->node()->setActive(false);
    }
    current_ = controller;
    if (!current_) return;
    // Added before the node is activated, so that nothing raised during activation is missed.
    forEachEvent([this](auto& event, auto tell) { event.add({this, tell}); });
    current_->node()->setActive(true);
}

void ProxyProductController::tryPurchaseProduct() {
    if (!current_) return;
    // Copied at each attempt, since the caller sets these on the proxy while the current
    // controller does the buying.
    current_->claim = claim;
    current_->context = context;
    current_->modificationsAppliedElsewhere = modificationsAppliedElsewhere;
    current_->tryPurchaseProduct();
}

void ProxyProductController::abortPurchase() {
    if (current_) current_->abortPurchase();
}

void ProxyProductController::storeEventArgs(ProductEvent& event) const {
    if (current_) current_->storeEventArgs(event);
}

}
