// Closed gift boxes. The player opens one, then the others show what was in them. The way back opens the second one, and
// takes it.
#pragma once

#include "live/bonuses/BonusPopup.h"
#include "live/bonuses/RandomDailyBonusModel.h"
#include "live/bonuses/RandomDailyBonusRewardView.h"

namespace game {

class RandomDailyBonusPopup : public BonusPopup {
public:
    Ref<SceneNode> textBefore, textAfter, btnTake;
    Ref<SceneNode> btnDouble; // may be missing; whatever it asks for calls doubleReward()
    Ref<SceneNode> dark;      // lies over the other boxes
    std::vector<Ref<RandomDailyBonusRewardView>> rewardViews;
    float delayForMainBox = 0.5f, delayForRemainingBoxes = 0.6f, backButtonDelayBeforeFly = 1; // seconds

    void init(std::shared_ptr<BonusModel> model) override;
    void giftBoxClick(Ref<RandomDailyBonusRewardView> box);
    void claimClicked();
    void doubleRewardClicked();
    void doubleReward();
    void onCloseButton() override;

    void onCreate() override;
    static void describe(Describe<RandomDailyBonusPopup>&);

protected:
    void onPopupAppeared() override;

private:
    Steplet open();
    void showAfter(bool hasButtons);

    std::shared_ptr<RandomDailyBonusModel> model_;
    Ref<RandomDailyBonusRewardView> chosen_;
    bool canDouble_ = false, isOpen_ = false, takesItself_ = false;
};

}
