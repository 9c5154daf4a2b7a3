// The race itself: who is how high, and at the end the player's chest.
#pragma once

#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/skyrace/SkyRaceFinishRewardsProvider.h"

namespace game {

class SkyRaceMainPopup : public SinglePlayerEventMainPopup {
public:
    Ref<SkyRaceFinishRewardsProvider> finishRewardsProvider;
    Ref<SceneNode> completedTimerView;                       // in place of the timer, once it is over
    Ref<SceneNode> defaultDescription, completedDescription; // likewise
    Ref<SceneNode> playButton, completedButton;              // the second one only closes the window

    void objectiveInit(const PopupArguments& arguments) override;

    static void describe(Describe<SkyRaceMainPopup>&);

protected:
    void onPopupAppeared() override;
    void onTimeoutEvent(ITimer*) override { closePopup(); } // the chest then comes by itself

private:
    void giveChest();
};

}
