// Shows the button of a film that brings something, for so many films until the last one is some hours old.
#pragma once

#include "goods/products/BaseProductController.h"

namespace game {

class AdsRewardController : public Scriptlet {
public:
    Ref<BaseProductController> adsProductController;
    Ref<SceneNode> adsButtonOn, adsButtonOff; // one is seen; each may be missing
    int adsShowTimes = 3, adsShowHours = 4;
    // Of the device's settings. Those with the same ones share their films.
    std::string prefsDateKey = "movesRewardDate", prefsCountKey = "movesRewardCount";

    virtual bool needToShowAds();
    void checkShowAds();

    void onStart() override;
    static void describe(Describe<AdsRewardController>&);

private:
    void onPurchaseComplete();
};

}
