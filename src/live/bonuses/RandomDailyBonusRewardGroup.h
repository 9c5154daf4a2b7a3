// The rewards from which the gift boxes of a day are filled.
#pragma once

#include "data/parameters/GameParametersCollection.h"
#include "live/bonuses/RandomDailyBonusReward.h"

namespace game {

class RandomDailyBonusRewardGroup {
public:
    // Throws when a reward can't be read, has no chance, or when there is none.
    explicit RandomDailyBonusRewardGroup(const GameParametersCollection& parameters);

    const std::vector<RandomDailyBonusReward>& rewards() const { return rewards_; }
    int rollIndex() const; // by weight

private:
    std::vector<RandomDailyBonusReward> rewards_;
};

}
