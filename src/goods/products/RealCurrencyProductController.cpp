#include "goods/products/RealCurrencyProductController.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RealCurrencyProductController) { d.base<BillingManagerProductController>(); }

void RealCurrencyProductController::purchaseProduct() {
    auto manager = D::i<BillingManager>();
    if (manager && manager->isPurchasingAvailable())
        return BillingManagerProductController::purchaseProduct();
    onPurchaseCancelled();
    if (auto popups = D::i<IPopupManager>())
        popups->openPopup(noInternetPopup, {.opened = [](const Ref<Popup>& popup) {
                              popup->objectiveInit({IPurchasing::outOfReach()});
                          }});
}

bool RealCurrencyProductController::lockUIDuringPurchase() const {
    auto manager = D::i<BillingManager>();
    return !manager || manager->isLockUIDuringPurchase();
}

void RealCurrencyProductController::storeEventArgs(ProductEvent& event) const {
    BillingManagerProductController::storeEventArgs(event);
    auto manager = D::i<BillingManager>();
    auto price = manager && product() ? manager->getProductPrice(product()) : std::nullopt;
    if (!price) return;
    event.price = price->numericValue;
    event.currency = price->currencyName;
    event.priceString = price->value;
}

}
