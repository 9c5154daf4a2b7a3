// Experience for each won level, once the player has come to the ranks.
#pragma once

#include "presentation/rewards/ResourceRewardProvider.h"

namespace game {

class ExperienceRewardProvider : public ResourceRewardProvider {
public:
    ExperienceRewardProvider();
    static void describe(Describe<ExperienceRewardProvider>&);

protected:
    void earn(const LvlModel& level, RewardDescription& reward) const override;
};

}
