// What is in the box comes once more, at once; the box itself is still to be taken.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "live/bonuses/GiftRewardPopup.h"

namespace game {

class DoubleGiftAdvertisementAction : public AdvertisementWatchCompleteAction {
public:
    Ref<GiftRewardPopup> popup;

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override { popup->showTwice(); }
    static void describe(Describe<DoubleGiftAdvertisementAction>&);
};

}
