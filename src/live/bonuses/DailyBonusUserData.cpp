#include "live/bonuses/DailyBonusUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

static constexpr const char *timesKey = "DailyBonusConsecutiveTimes",
                            *rewardsKey = "DailyBonusSelectedRewards",
                            *groupKey = "DailyBonusSelectedRewardGroup",
                            *popupShowedKey = "DailyBonusPopupShowed";

int DailyBonusUserData::consecutiveTimes() const {
    return std::max(0, D::i<IPersistentPrefs>()->getInt(timesKey, 0));
}

bool DailyBonusUserData::isRerollRequired() const {
    if (!isAvailable()) return false;
    int times = consecutiveTimes();
    return times >= groups_.totalRewardDays() ||
           (times > 0 && DateTimeProvider::now() - nextDateTime() >= std::chrono::days(1));
}

std::vector<int> DailyBonusUserData::selectedRewards() const {
    auto prefs = D::i<IPersistentPrefs>();
    auto* group =
        groups_.getGroup(prefs->getString(groupKey, DailyBonusRewardGroupsCollection::legacyGroupName));
    auto words = Text::split(prefs->getString(rewardsKey, ""), ",");
    if (!group || int(words.size()) != group->totalRewardDays()) return {};
    std::vector<int> selected;
    for (size_t day = 0; day < words.size(); ++day) {
        auto index = Text::parse<int>(words[day]);
        if (!index || *index < 0 || *index >= int(group->products[day].size())) return {};
        selected.push_back(*index);
    }
    return selected;
}

// No day has the same as in the row before, where there is a choice.
UDModifications DailyBonusUserData::drawRewards() const {
    int level = Player::level();
    auto& group = groups_.getRandomBonusRewardGroup(level);
    auto previous = selectedRewards();
    if (D::i<IPersistentPrefs>()->getString(groupKey, "") != group.name) previous.clear();
    previous.resize(group.products.size(), -1);
    std::string selected;
    for (size_t day = 0; day < previous.size(); ++day) {
        int count = int(group.products[day].size()), index = Random::shared().range(0, count);
        if (index == previous[day]) index = (index + 1) % count;
        selected += (day ? "," : "") + Text::toText(index);
    }
    return {prefChange(rewardsKey, selected), prefChange(groupKey, group.name)};
}

void DailyBonusUserData::rollNewRewards() { Player::data()->applyUDModifications(drawRewards()); }

void DailyBonusUserData::prepareRewards() {
    if (isRerollRequired()) {
        auto changes = drawRewards();
        changes.push_back(prefChange(timesKey, "0"));
        Player::data()->applyUDModifications(changes);
    } else if (selectedRewards().empty())
        rollNewRewards();
}

std::vector<std::shared_ptr<ProductModel>> DailyBonusUserData::rewards() const {
    auto selected = selectedRewards();
    if (selected.empty()) return {};
    auto* group = groups_.getGroup(
        D::i<IPersistentPrefs>()->getString(groupKey, DailyBonusRewardGroupsCollection::legacyGroupName));
    std::vector<std::shared_ptr<ProductModel>> rewards;
    for (size_t day = 0; day < selected.size(); ++day)
        rewards.push_back(group->products[day][size_t(selected[day])]);
    return rewards;
}

bool DailyBonusUserData::isPopupShowed() const { return D::i<IPersistentPrefs>()->getInt(popupShowedKey, 0); }
void DailyBonusUserData::setPopupShowed() { D::i<IPersistentPrefs>()->setInt(popupShowedKey, 1); }

UDModifications DailyBonusUserData::receipt() const {
    auto changes = BonusUserData::receipt();
    changes.push_back(prefChange(timesKey, Text::toText(consecutiveTimes() + 1)));
    changes.push_back(prefChange(popupShowedKey, "0"));
    return changes;
}

}
