// Sells the ticket. The event hears of it by itself, whenever the store delivers; this window only shows that it is there.
#pragma once

#include "goods/products/RealCurrencyProductController.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class BattlePassEventBuyTicketPopup : public SinglePlayerEventStartPopup {
public:
    Ref<RealCurrencyProductController> productController;
    std::string customPopupName; // opens after the purchase

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<BattlePassEventBuyTicketPopup>&);

protected:
    void onTimeoutEvent(ITimer* timer) override;
    bool isReadyToClose(bool, bool) override { return !productController->isPurchasing(); }

private:
    using Sender = Ref<BaseProductController>;

    void onTicketThere();
    void onBought(Sender);
    void onNotBought(Sender);

    Ref<BattlePassEvent> battlePass_;
};

}
