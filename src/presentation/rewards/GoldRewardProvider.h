// What the show after the goals has brought. Hard levels and golden hours pay several times as much.
#pragma once

#include "presentation/rewards/ResourceRewardProvider.h"

namespace game {

class GoldRewardProvider : public ResourceRewardProvider {
public:
    GoldRewardProvider();
    static void describe(Describe<GoldRewardProvider>&);

protected:
    void earn(const LvlModel& level, RewardDescription& reward) const override;
};

}
