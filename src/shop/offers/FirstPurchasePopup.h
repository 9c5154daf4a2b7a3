// The window of the offer for who has never paid: see OffersController.
#pragma once

#include "shop/offers/OfferProductView.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FirstPurchasePopup : public VexelUIPopup {
public:
    Ref<UIOfferProductView> view;

    void onNoThanksButton();

    void onStart() override;
    static void describe(Describe<FirstPurchasePopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !view->productController->isPurchasing(); }

private:
    static bool isForSale();
};

}
