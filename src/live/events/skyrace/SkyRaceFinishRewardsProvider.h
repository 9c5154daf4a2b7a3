// The player is among the first three: his chest comes forward, a tap opens it, and what is in it is his. It is shown once.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "live/events/skyrace/SkyRaceFakeRewardPopup.h"

namespace game {

class SkyRaceBaseUserViewController;
class SkyRaceController;

class SkyRaceFinishRewardsProvider : public Scriptlet {
public:
    Ref<SceneNode> defaultDescription;                 // may be missing
    std::vector<Ref<SceneNode>> placesWinDescriptions; // by place, in its stead
    Ref<Animator> animator;
    Ref<Label> aboveChestsPlaceText;
    std::vector<Ref<Button>> chestsButtons;                       // by place
    Ref<Button> mainReceiveRewardButton;                          // does the same
    float delayBeforeChestsShow = 0.5f, delayBeforeFakePopup = 1; // seconds
    Ref<SkyRaceFakeRewardPopup> fakeRewardPopup;

    Event<> rewardActionStartedEvent, rewardActionFinishedEvent;

    void initUserView(const Ref<SkyRaceController>& controller,
                      const Ref<SkyRaceBaseUserViewController>& row);

    bool isRunning() const { return isRunning_; } // the player has touched his chest
    Steplet giveChest();                          // then; runs until the window closes, and may begin anew

    static void describe(Describe<SkyRaceFinishRewardsProvider>&);

private:
    static void updatePlacesObjects(const std::vector<Ref<SceneNode>>& objects, int place);
    void onRequireRewardAction();
    Steplet openChest();
    void onFakePopupCloseClick();

    Ref<SkyRaceController> controller_;
    Ref<SkyRaceBaseUserViewController> row_;
    int place_ = 0;
    bool isRunning_ = false; // once
};

}
