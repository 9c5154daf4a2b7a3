// In the popup of a won level: the picture of a reward, and how much of it there is.
#pragma once

#include "engine/ui/Image.h"
#include "presentation/rewards/BaseRewardPanel.h"
#include "presentation/rewards/RewardProvidersContainer.h"
#include "ui/view/AnimatableLabel.h"

namespace game {

class WinRewardPanel : public BaseRewardPanel {
public:
    Ref<Label> nameText; // may be missing
    Ref<AnimatableLabel> countText;
    Ref<Image> rewardImage;
    Ref<SceneNode> rewardTag; // how many times it counts; may be missing

    void setup(const RewardView& reward); // nothing is counted yet
    void updateView(const RewardView& reward);
    const RewardView& reward() const { return reward_; }

    static void describe(Describe<WinRewardPanel>&);

protected:
    void onAnimatedShow() override;
    void onImmediatelyShow() override;

private:
    void setRewardTag(bool active, const std::string& text);

    RewardView reward_;
};

}
