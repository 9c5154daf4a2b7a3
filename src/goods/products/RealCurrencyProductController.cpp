/*
 * Checks a money purchase before the billing base starts it: without available billing it cancels
 * and opens a popup, and while an earlier purchase of the same product is unanswered it aborts. On
 * creation it sees to it that its node has a timeout and a failure popup component, which work
 * beside it. It also adds the store's price to the events it describes.
 */
#include "goods/products/RealCurrencyProductController.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/products/PopupOnFailProductControllerComponent.h"
#include "goods/products/TimeoutProductControllerComponent.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RealCurrencyProductController) { d.base<BillingManagerProductController>(); }

// A copy of a button has them already.
template<class Component> void RealCurrencyProductController::bringAlong() {
    // A component that is there already keeps the controller it points to; only a new one is
    // pointed here.
    if (!node()->get<Component>()) node()->add<Component>()->productController = this;
}

void RealCurrencyProductController::onCreate() {
    BillingManagerProductController::onCreate();
    bringAlong<TimeoutProductControllerComponent>();
    bringAlong<PopupOnFailProductControllerComponent>();
}

// What the store still owes an answer for may be paid already.
void RealCurrencyProductController::purchaseProduct() {
    auto manager = D::i<BillingManager>();
    if (manager && manager->isPurchasingAvailable()) {
        auto journal = D::i<PurchaseJournal>();
        // Without a journal nothing counts as unanswered, and the purchase goes on.
        bool isUnanswered = journal && journal->isUnanswered(product()->name());
        return isUnanswered ? abortPurchase() : BillingManagerProductController::purchaseProduct();
    }
    // The purchase ends first, so it is over even when there is no popup manager to explain it.
    onPurchaseCancelled();
    if (auto popups = D::i<IPopupManager>())
        popups->openPopup(noInternetPopup, {.opened = [](const Ref<Popup>& popup) {
                              popup->objectiveInit({IPurchasing::outOfReach()});
                          }});
}

bool RealCurrencyProductController::lockUIDuringPurchase() const {
    auto manager = D::i<BillingManager>();
    // Without a manager the answer is to lock.
    return !manager || manager->isLockUIDuringPurchase();
}

void RealCurrencyProductController::storeEventArgs(ProductEvent& event) const {
    BillingManagerProductController::storeEventArgs(event);
    auto manager = D::i<BillingManager>();
    auto price = manager && product() ? manager->getProductPrice(product()) : std::nullopt;
    // Without a manager, a product or a known price the event stays as the base filled it.
    if (!price) return;
    event.price = price->numericValue;
    event.currency = price->currencyName;
    event.priceString = price->value;
}

}
