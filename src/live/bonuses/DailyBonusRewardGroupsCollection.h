// The rows of parcels among which one is drawn for each player.
#pragma once

#include "engine/base/Random.h"
#include "live/bonuses/DailyBonusRewardGroup.h"

namespace game {

class DailyBonusRewardGroupsCollection {
public:
    static constexpr const char* legacyGroupName = "legacy"; // serves when no group can be drawn

    // Groups with a day less or more than the first one are left out, and those with an empty day.
    explicit DailyBonusRewardGroupsCollection(const GameParametersCollection& parameters);

    bool isEmpty() const { return rewardGroups_.empty(); }
    int totalRewardDays() const { return isEmpty() ? 0 : rewardGroups_.front().totalRewardDays(); }
    const DailyBonusRewardGroup* getGroup(const std::string& name) const; // null when there is none
    // By weight, among those for that level. There has to be a group.
    const DailyBonusRewardGroup& getRandomBonusRewardGroup(int userLevel, Random& chance) const;

private:
    const DailyBonusRewardGroup& getLegacyRewardGroup() const;

    std::vector<DailyBonusRewardGroup> rewardGroups_;
};

}
