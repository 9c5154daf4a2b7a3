// The end of a won level: a star, the gold that counts up, and the way on. What the level earned is in the
// player's purse already; here it is seen to arrive.
//
//   popups->openPopup("levelCompleteStarPopup", {.opened = …setUpWinPopup(level, gold), .closed = …isNextLvlRequest});
//
// The next level's targets open from here; who opened this popup starts that level once it is closed.
#pragma once

#include "engine/draw/Particles.h"
#include "models/catalogue/LvlModel.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

class WinPopup : public VexelUIPopup {
public:
    Ref<Label> title;
    Ref<AnimatableLabel> goldImages;
    Ref<SceneNode> rewardTag; // how many times the gold of a hard level counts
    Ref<SceneNode> rays, starMain, coinArt, nextLevelButton, tapToContinueButton;
    Ref<Particles> confetti;
    Ref<TrackingResourceView> gold, stars; // the player's; they catch up when the popup closes
    double coinsFlyDelay = 0.6, coinsFlyDuration = 1.2, starMoveTime = 0.55; // seconds

    static bool earnsStar(const LvlModel& level); // those of the main season do

    void setUpWinPopup(std::shared_ptr<LvlModel> currentLvl, int rewardForLevel);
    void multiplyReward(int multiplier);
    bool isNextLvlRequest() const { return isNextLvlRequest_; }

    void onNextLvlButton();
    void onCloseButton() override;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<WinPopup>&);

private:
    Steplet playWinAnim();
    void leave(void (WinPopup::*how)());
    Steplet flyReward(void (WinPopup::*then)());
    void flyCoin(double delay);
    void closeNow();
    void openTargets();
    std::shared_ptr<LvlModel> nextLevel() const;
    void onTargetsClosed(const Ref<Popup>& popup);

    std::shared_ptr<LvlModel> currentLvl_;
    int rewardForLevel_ = 0;
    bool isNextLvlRequest_ = false, isLeaving_ = false;
};

}
