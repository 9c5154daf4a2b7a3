// A star of the story for each level of the main season.
#pragma once

#include "presentation/rewards/ResourceRewardProvider.h"

namespace game {

class StarsRewardProvider : public ResourceRewardProvider {
public:
    StarsRewardProvider();
    static bool isOfStory(const LvlModel& level); // of the main season
    static bool isPaidBy(const LvlModel& level);  // not for those that are played once more, by night
    static void describe(Describe<StarsRewardProvider>&);

protected:
    void earn(const LvlModel& level, RewardDescription& reward) const override;
};

}
