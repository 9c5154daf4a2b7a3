// The window of the offer for who has never paid: see OffersController.
#pragma once

#include "engine/base/Lock.h"
#include "shop/offers/OfferCard.h"
#include "shop/offers/OfferProductView.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FirstPurchasePopup : public VexelUIPopup {
public:
    Ref<UIOfferProductView> view;
    Ref<OfferCard> card;

    void onNoThanksButton();

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<FirstPurchasePopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !view->productController->isPurchasing(); }

private:
    void onPaidOut() { closePopup(); }

    Lock sync_; // what other devices did waits
};

}
