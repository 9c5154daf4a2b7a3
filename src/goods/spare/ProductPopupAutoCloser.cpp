/*
 * Ties up to three purchase outcomes of the listed controllers to the closing of one popup. The
 * switches and the list are read once, in onStart(), so changing them later has no effect on what
 * is heard.
 */
#include "goods/spare/ProductPopupAutoCloser.h"

namespace game {

DESCRIBE(ProductPopupAutoCloser) {
    d.base<Scriptlet>();
    d.field("_targetPopup", &ProductPopupAutoCloser::targetPopup);
    d.field("_productController", &ProductPopupAutoCloser::productController);
    d.field("_closeOnPurchaseComplete", &ProductPopupAutoCloser::closeOnPurchaseComplete);
    d.field("_closeOnPurchaseFailed", &ProductPopupAutoCloser::closeOnPurchaseFailed);
    d.field("_closeOnPurchaseCanceled", &ProductPopupAutoCloser::closeOnPurchaseCanceled);
}

void ProductPopupAutoCloser::onStart() {
    // These events carry their controller, which closePopup() doesn't need; one action therefore
    // serves them all.
    Action<Ref<BaseProductController>> close{this, &ProductPopupAutoCloser::closePopup};
    for (auto& product : productController) {
        if (!product) continue;
        if (closeOnPurchaseComplete) listen(product->purchasingCompleted, close);
        if (closeOnPurchaseFailed) listen(product->purchasingFailed, close);
        if (closeOnPurchaseCanceled) listen(product->purchasingCanceled, close);
    }
}

void ProductPopupAutoCloser::closePopup() {
    // Closing goes through the popup's own handler, so what the popup does on its close button
    // happens here too.
    if (targetPopup) targetPopup->onCloseButton();
}

}
