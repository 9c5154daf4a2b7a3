// A last chance: it closes by itself after some seconds, and however it closes, the offer is used up.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "goods/products/RealCurrencyProductController.h"
#include "shop/special/ISpecialOfferPopup.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class OneShotSpecialOfferPopup : public VexelUIPopup, public ISpecialOfferPopup {
public:
    Ref<RealCurrencyProductController> productController, fullPriceProductController;
    int timeout = 30; // seconds
    Ref<TimerView> timerView;
    Ref<Label> saleLabel;

    void setup(std::shared_ptr<SpecialOfferModel> offer) override;
    void onCloseButton() override;

    void onDestroy() override;
    static void describe(Describe<OneShotSpecialOfferPopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !productController->isPurchasing(); }

private:
    void onTimeOut();

    std::shared_ptr<SpecialOfferModel> offerModel_;
    std::shared_ptr<NotScriptletTimer> timer_;
};

}
