// The end of a won level: a star lands, the gold counts up, and the way on. What the level earned is in the player's purse
// already; here it is seen to arrive.
//
//   popups->openPopup("levelCompleteStarPopup", {.opened = …setUpWinPopup(level, gold), .closed = …isNextLvlRequest});
//
// The next level's targets open from here; who opened this popup starts that level once it is closed.
#pragma once

#include "engine/draw/Particles.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "presentation/rewards/WinRewardPanel.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

class WinPopup : public VexelUIPopup {
public:
    Ref<Label> title;
    Ref<AnimatableLabel> goldImages, showGold; // of the level, and what its show brought
    Ref<SceneNode> rewardTag;                  // how many times the gold of a hard level counts
    Ref<SceneNode> filmButton;                 // gone when there is no gold to be doubled
    Ref<SceneNode> rays, starMain, coinArt, nextLevelButton, tapToContinueButton;
    Ref<Particles> confetti;
    Ref<SceneNode> counters; // what the player has. They catch up as the reward lands, and stay until then
    Ref<WinRewardPanel> otherReward;             // a copy of it is made for each
    double starFallTime = 0.45, countTime = 0.6; // seconds

    void setUpWinPopup(std::shared_ptr<LvlModel> currentLvl, int rewardForLevel, int fromShow = 0);
    const std::shared_ptr<LvlModel>& currentLevel() const { return currentLvl_; }
    void showRewards(
        const std::vector<RewardView>& rewards); // of the gold how many times it counted, and all others
    int moreGoldFor(int multiplier) const { return rewardForLevel_ * (multiplier - 1); }
    void multiplyReward(int multiplier); // shows that so much more was paid
    bool isNextLvlRequest() const { return isNextLvlRequest_; }

    void onNextLvlButton();
    void onCloseButton() override;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<WinPopup>&);

protected:
    // The counter is one short until it lands.
    virtual bool isStarOnTheWay() const { return StarsRewardProvider::isPaidBy(*currentLvl_); }

private:
    Steplet playWinAnim();
    void showMultiplier(int multiplier);
    void land(); // the star
    void showRest();
    void showGoldOfShow();
    void sendReward();
    void fly();
    void closeNow();
    void openTargets();
    std::shared_ptr<LvlModel> nextLevel() const;
    void onTargetsClosed(const Ref<Popup>& popup);

    std::shared_ptr<LvlModel> currentLvl_;
    std::vector<Ref<WinRewardPanel>> otherRewards_;
    int rewardForLevel_ = 0, fromShow_ = 0; // the second is a part of the first
    bool isNextLvlRequest_ = false, isSent_ = false;
    Tween closing_; // once the reward has flown
};

}
