// The gold of a won level counts once more.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "presentation/popups/WinPopup.h"

namespace game {

class LvlCompleteRewardMultiplyAction : public AdvertisementWatchCompleteAction {
public:
    Ref<WinPopup> popup;
    int multiplier = 2;

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override;
    static void describe(Describe<LvlCompleteRewardMultiplyAction>&);
};

}
