/*
 * Keeps the groups whose days fit together, and draws one of them by weight. The first whole group
 * sets the number of days for those after it, so the end of a row can be told without knowing its
 * group. When no group suits the level, the legacy one serves, or else the first.
 */
#include "live/bonuses/DailyBonusRewardGroupsCollection.h"

#include "core/log/DebugConsole.h"

namespace game {

DailyBonusRewardGroupsCollection::DailyBonusRewardGroupsCollection(
    const GameParametersCollection& parameters) {
    for (int i = 0; i < parameters.count(); ++i) {
        DailyBonusRewardGroup group(parameters[i]);
        if (group.isWhole() && (isEmpty() || group.totalRewardDays() == totalRewardDays()))
            rewardGroups_.push_back(std::move(group));
        else
            DebugConsole::log("DailyBonus", "The days of the group " + group.name + " don't fit.",
                              LogType::Error);
    }
}

const DailyBonusRewardGroup* DailyBonusRewardGroupsCollection::getGroup(const std::string& name) const {
    auto found = std::ranges::find(rewardGroups_, name, &DailyBonusRewardGroup::name);
    return found == rewardGroups_.end() ? nullptr : &*found;
}

const DailyBonusRewardGroup& DailyBonusRewardGroupsCollection::getLegacyRewardGroup() const {
    auto* group = getGroup(legacyGroupName);
    return group ? *group : rewardGroups_.front();
}

const DailyBonusRewardGroup& DailyBonusRewardGroupsCollection::getRandomBonusRewardGroup(
    int userLevel, Random& chance) const {
    float total = 0;
    for (auto& group : rewardGroups_) total += group.isAvailable(userLevel) ? group.weight : 0;
    if (total <= 0) return getLegacyRewardGroup();
    // With weights 1 and 3 a place of 2.5 passes the first group, becomes 1.5, and falls into the
    // second.
    float place = chance.range(0.f, total);
    const DailyBonusRewardGroup* last = nullptr;
    for (auto& group : rewardGroups_) {
        if (!group.isAvailable(userLevel)) continue;
        last = &group;
        if (place < group.weight) break;
        place -= group.weight;
    }
    // Not null, since a total above 0 needs an available group. Should rounding carry the place
    // past the last weight, that last group is taken.
    return *last;
}

}
