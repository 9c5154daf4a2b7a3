/*
 * At the start it ties the closing of the popup to the purchase events of the listed controllers,
 * as the two switches ask, and on destruction it takes these ties back. An event then leads to
 * closePopup(), which goes through the popup's own close handler.
 */
#include "goods/products/ProductPopupAutoCloser.h"

namespace game {

DESCRIBE(ProductPopupAutoCloser) {
    d.base<Scriptlet>();
    d.field("_targetPopup", &ProductPopupAutoCloser::targetPopup);
    d.field("_productController", &ProductPopupAutoCloser::productController);
    d.field("_closeOnPurchaseComplete", &ProductPopupAutoCloser::closeOnPurchaseComplete);
    d.field("_closeOnPurchaseFailed", &ProductPopupAutoCloser::closeOnPurchaseFailed);
}

void ProductPopupAutoCloser::onStart() {
    for (auto& product : productController) {
        if (!product) continue;
        if (closeOnPurchaseComplete) product->purchasingCompleted.add(close());
        if (closeOnPurchaseFailed) product->purchasingFailed.add(close());
    }
}

void ProductPopupAutoCloser::onDestroy() {
    for (auto& product : productController) {
        if (!product) continue;
        // Both are removed whatever the switches say now, so one turned off after the start leaves
        // no handler behind.
        product->purchasingCompleted.remove(close());
        product->purchasingFailed.remove(close());
    }
}

void ProductPopupAutoCloser::closePopup() {
    if (targetPopup) targetPopup->onCloseButton();
}

}
