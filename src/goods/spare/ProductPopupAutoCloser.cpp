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

template<class Change> void ProductPopupAutoCloser::forEachEvent(Change change) {
    for (auto& product : productController) {
        if (!product) continue;
        if (closeOnPurchaseComplete) change(product->purchasingCompleted);
        if (closeOnPurchaseFailed) change(product->purchasingFailed);
        if (closeOnPurchaseCanceled) change(product->purchasingCanceled);
    }
}

void ProductPopupAutoCloser::onStart() {
    forEachEvent([this](auto& event) { event.add({this, &ProductPopupAutoCloser::closePopup}); });
}

void ProductPopupAutoCloser::onDestroy() {
    forEachEvent([this](auto& event) { event.remove({this, &ProductPopupAutoCloser::closePopup}); });
}

void ProductPopupAutoCloser::closePopup() {
    if (targetPopup) targetPopup->onCloseButton();
}

}
