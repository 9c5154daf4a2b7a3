// A racer in his balloon. It rises from where it was seen last; at the clouds its chest comes down to it, and the pilot waves.
#pragma once

#include "engine/ui/UiRect.h"
#include "live/events/skyrace/SkyRaceBaseUserViewController.h"
#include "live/events/skyrace/SkyRaceFinishRewardsProvider.h"
#include "live/events/skyrace/SkyRaceRewardBlobController.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class SkyRaceUserViewController : public SkyRaceBaseUserViewController {
public:
    static constexpr float sliderMax = 1;

    std::vector<Ref<SceneNode>> balloons; // one for each racer
    Ref<SceneNode> balloon;               // with face, basket and name: this one rises
    float levelHeight = 15, columnWidth = 184;
    Ref<SceneNode> wave;                                           // the pilot's, who has a chest
    Ref<SceneNode> counterContainer;                               // only on the way
    Ref<Button> finishRewardView;                                  // the chest
    Ref<SceneNode> takeTextContainer;                              // the player is asked to open it
    std::vector<Ref<SkyRaceRewardBlobController>> blobControllers; // by place
    std::vector<Ref<SceneNode>> placesChests;                      // likewise
    Ref<ProgressBarController> progressBarController;
    Ref<SkyRaceFinishRewardsProvider> finishRewardsProvider;
    Ref<AbstractAnimatableBehaviour> rewardView; // shows that the chest has just come
    std::vector<Ref<UiRect>> namePlates;         // as wide as the name
    Colour userNameColour;

    Event<int> chestArrived; // by place: it is the racer's now

    void updateView(const SkyRacePlayerData& player, int maxLevels) override;
    void setUpWinnerRewardView(int place, bool isCurPlayer);

    void onFrame() override;
    static void describe(Describe<SkyRaceUserViewController>&);

private:
    void enableRewardView(bool isOn);
    void place();

    bool isAnimating_ = false, isCurUser_ = false;
    int index_ = 0, column_ = -1;
    float ground_ = 0; // of the balloon
    bool isOnGround_ = false;
};

}
