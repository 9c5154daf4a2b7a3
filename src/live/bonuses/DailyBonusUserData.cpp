/*
 * Works out the player's place in the row, and the row itself, from stored texts and the time of
 * the last parcel. When a new row is due, row() draws it afresh at each call and stores nothing;
 * it is saved with the receipt of its first parcel. rewards() turns the row into products, and
 * comes back empty if the row doesn't fit the groups, upon which prepareRewards has another one
 * drawn and stored.
 */
#include "live/bonuses/DailyBonusUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Text.h"

namespace game {

static constexpr const char *timesKey = "DailyBonusConsecutiveTimes",
                            *rewardsKey = "DailyBonusSelectedRewards",
                            *groupKey = "DailyBonusSelectedRewardGroup",
                            *popupShowedKey = "DailyBonusPopupShowed",
                            *popupDayKey = "DailyBonusPopupShowedDay";

static int taken() { return std::max(0, D::i<IPersistentPrefs>()->getInt(timesKey, 0)); }

int DailyBonusUserData::consecutiveTimes() const { return isRerollRequired() ? 0 : taken(); }

bool DailyBonusUserData::isRerollRequired() const {
    int times = taken();
    // In rows of seven, a count of 7 begins a new one, and so does a count of 3 after a missed
    // day. With a count of 0 the stored row is still untouched and is kept. Until the next parcel
    // can be taken the old row stays, so a finished one is still shown in full.
    return isAvailable() && (times >= groups_.totalRewardDays() || (times > 0 && isDayMissed()));
}

auto DailyBonusUserData::storedRow() -> Row {
    auto prefs = D::i<IPersistentPrefs>();
    return {prefs->getString(groupKey, DailyBonusRewardGroupsCollection::legacyGroupName),
            prefs->getString(rewardsKey, "")};
}

std::vector<int> DailyBonusUserData::selectedRewards(const Row& row) const {
    auto* group = groups_.getGroup(row.group);
    auto words = Text::split(row.rewards, ",");
    // "2,0,1" picks the third, first and second alternative of a group of three days. If the group
    // is gone or any index doesn't fit, the whole row is dropped, not just that day.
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
auto DailyBonusUserData::drawRow(Random& chance) const -> Row {
    // The group is drawn first, then one number for each day. Devices agree on a row only while
    // this order, the player's level and the stored row are the same for them.
    auto& group = groups_.getRandomBonusRewardGroup(Player::level(), chance);
    Row before = storedRow(), row{group.name, ""};
    auto previous = before.group == group.name ? selectedRewards(before) : std::vector<int>();
    // Fills a list that is empty, after a change of group or an unreadable row, with -1, which no
    // drawn index equals.
    previous.resize(group.products.size(), -1);
    for (size_t day = 0; day < previous.size(); ++day) {
        int count = int(group.products[day].size()), index = chance.range(0, count);
        // With three alternatives, a repeated 2 becomes 0. A single one stays 0, and the count
        // isn't 0, since groups with an empty day are not kept.
        if (index == previous[day]) index = (index + 1) % count;
        row.rewards += (day ? "," : "") + Text::toText(index);
    }
    return row;
}

// The next row is drawn by the last parcel's time: so it is the same one at each look, and on all devices of the player.
auto DailyBonusUserData::row() const -> Row {
    if (!isRerollRequired()) return storedRow();
    Random chance{uint64_t(lastTimeStamp())};
    return drawRow(chance);
}

UDModifications DailyBonusUserData::changesTo(const Row& row) {
    return {prefChange(rewardsKey, row.rewards), prefChange(groupKey, row.group)};
}

void DailyBonusUserData::rollNewRewards() {
    // Unlike row(), this draws by shared chance and stores the result at once.
    Player::data()->applyUDModifications(changesTo(drawRow(Random::shared())));
}

void DailyBonusUserData::prepareRewards() {
    if (rewards().empty()) rollNewRewards();
}

std::vector<std::shared_ptr<ProductModel>> DailyBonusUserData::rewards() const {
    Row drawn = row();
    auto selected = selectedRewards(drawn);
    std::vector<std::shared_ptr<ProductModel>> rewards;
    // An unknown group gives an empty selection, so getGroup isn't null inside the loop.
    for (size_t day = 0; day < selected.size(); ++day)
        rewards.push_back(groups_.getGroup(drawn.group)->products[day][size_t(selected[day])]);
    return rewards;
}

bool DailyBonusUserData::isPopupShowed() const {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs->getInt(popupShowedKey, 0) &&
           prefs->getString(popupDayKey, "") == toText(day(), "yyyy-MM-dd");
}

void DailyBonusUserData::followOlderGame() {
    auto prefs = D::i<IPersistentPrefs>();
    // Without a day isPopupShowed would say no, and the popup would open once more. Writing the
    // day also ends this case for later starts.
    if (prefs->getInt(popupShowedKey, 0) && prefs->getString(popupDayKey, "").empty()) setPopupShowed();
}

void DailyBonusUserData::setPopupShowed() {
    Player::data()->applyUDModifications(
        {prefChange(popupShowedKey, "1"), prefChange(popupDayKey, toText(day(), "yyyy-MM-dd"))});
}

UDModifications DailyBonusUserData::receipt() const {
    auto changes = BonusUserData::receipt();
    // The changes are only gathered here, so each question below still sees the state before the
    // parcel. With three taken and a day missed, the new row is added and the count becomes 0 + 1.
    if (isRerollRequired()) std::ranges::copy(changesTo(row()), std::back_inserter(changes));
    changes.push_back(prefChange(timesKey, Text::toText(consecutiveTimes() + 1)));
    changes.push_back(prefChange(popupShowedKey, "0"));
    return changes;
}

}
