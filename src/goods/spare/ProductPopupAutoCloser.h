// Closes a popup once something was bought in it.
#pragma once

#include "goods/products/BaseProductController.h"
#include "ui/popups/Popup.h"

namespace game {

// Accepts controllers of any kind, since it needs only the events of their common base.
class ProductPopupAutoCloser : public Scriptlet {
public:
    Ref<Popup> targetPopup;
    std::vector<Ref<BaseProductController>> productController;
    // By default only a completed purchase closes the popup. Set them before onStart().
    bool closeOnPurchaseComplete = true, closeOnPurchaseFailed = false, closeOnPurchaseCanceled = false;

    void onStart() override;
    static void describe(Describe<ProductPopupAutoCloser>&);

protected:
    virtual void closePopup();
};

}
