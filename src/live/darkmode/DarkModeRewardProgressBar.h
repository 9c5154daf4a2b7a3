// How much of a constellation is lit, with its rewards where they are reached.
#pragma once

#include "live/darkmode/DarkModeRewardBlob.h"
#include "live/darkmode/DarkModeRewardView.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class DarkModeRewardProgressBar : public Scriptlet {
public:
    Ref<ProgressBarController> progressBar;
    Ref<DarkModeRewardView> middleRewardRef, finalRewardRef; // templates
    Ref<SceneNode> progressStartPosition, progressEndPosition;
    Ref<DarkModeRewardBlob> rewardBlob;

    void setupProgress(int currentCompletedLvl, int finalRewardLvlCounts); // at once
    void animateSetupProgress(int lastCompletedLvl, int currentCompletedLvl, int finalRewardLvlCounts);
    // Hidden where all was lit before.
    void updateProgress(int lastCompletedLvl, int currentCompletedLvl, int finalRewardLvlCounts);

    void clearRewards();
    void addMiddleReward(int lvlCount, const std::shared_ptr<ProductModel>& product);
    void setupFinalReward(int lvlCount, const std::shared_ptr<ProductModel>& product);
    Ref<DarkModeRewardView> rewardAt(int lvlCount) const; // absent: there is none
    void toggleBlob(const Ref<DarkModeRewardView>& reward);

    void onCreate() override;
    static void describe(Describe<DarkModeRewardProgressBar>&);

private:
    void add(const Ref<DarkModeRewardView>& blueprint, int lvlCount,
             const std::shared_ptr<ProductModel>& product);

    int finalRewardLvlCounts_ = 0;
    std::map<int, Ref<DarkModeRewardView>> rewards_; // by the levels up to them
    Ref<DarkModeRewardView> explained_;
};

}
