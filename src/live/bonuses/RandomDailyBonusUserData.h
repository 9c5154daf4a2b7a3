// What was drawn for the gift boxes of this day, and how long the player has made no progress: who stands still for some days
// draws from better rewards.
#pragma once

#include "live/bonuses/BonusUserData.h"
#include "live/bonuses/RandomDailyBonusRewardGroup.h"

namespace game {

class RandomDailyBonusUserData : public BonusUserData {
public:
    // Usual, after five draws without progress, after ten.
    using Groups = std::vector<RandomDailyBonusRewardGroup>;

    RandomDailyBonusUserData(int resetHour, int availableFromLevel, const Groups& groups)
        : BonusUserData(resetHour, availableFromLevel), groups_(groups) {}

    // The same one until it is taken, also after a restart.
    const RandomDailyBonusReward& rollNewReward();
    std::vector<std::shared_ptr<ProductModel>> remainingRewards() const; // what wasn't drawn
    static void clearSavedReward();

private:
    struct Draw {
        int group = 0, reward = 0;
    };
    std::optional<Draw> savedReward() const; // none that fits
    int changeRewardGroup() const;

    const Groups& groups_;
    Draw current_;
};

}
