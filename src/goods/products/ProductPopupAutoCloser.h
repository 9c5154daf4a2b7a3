/*
 * Declares a scriptlet that lets one popup close on the results of several in-game currency
 * purchases.
 */
#pragma once

#include "goods/products/InAppCurrencyProductController.h"
#include "ui/popups/Popup.h"

namespace game {

// Closes a popup once something was bought in it.
class ProductPopupAutoCloser : public Scriptlet {
public:
    Ref<Popup> targetPopup;
    std::vector<Ref<InAppCurrencyProductController>> productController;
    bool closeOnPurchaseComplete = true, closeOnPurchaseFailed = false;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<ProductPopupAutoCloser>&);

protected:
    virtual void closePopup();

private:
    // Built anew for adding and for removing: both must name the same object and method, or the
    // removal wouldn't match.
    Action<> close() { return {this, &ProductPopupAutoCloser::closePopup}; }
};

}
