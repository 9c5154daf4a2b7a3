/*
 * Draws the reward and remembers it on the device until clearSavedReward() is called.
 * rollNewReward() returns the saved draw if it still fits; otherwise changeRewardGroup() picks the
 * group and a new draw is saved. The counters of draws without progress go into the player's data
 * instead. remainingRewards() uses current_, so it has to come after rollNewReward().
 */
#include "live/bonuses/RandomDailyBonusUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "dialogue/database/QuestLog.h"
#include "engine/base/Text.h"
#include "engine/device/Prefs.h"

namespace game {

static constexpr const char *counterKey = "RandomDailyBonusLastUserLevelAndCounter",
                            *questsKey = "RandomDailyBonusLastUserCompletedQuests",
                            *savedKey = "RandomDailyBonusSavedReward"; // of this device

// "3,1": two whole numbers.
static std::optional<std::pair<int, int>> twoNumbers(const std::string& text) {
    auto words = Text::split(text, ",");
    if (words.size() != 2) return {};
    auto first = Text::parse<int>(words[0]), second = Text::parse<int>(words[1]);
    return first && second ? std::optional(std::pair(*first, *second)) : std::nullopt;
}

// The saved indexes are checked against the present groups, which may have become fewer or shorter
// since the draw was saved.
auto RandomDailyBonusUserData::savedReward() const -> std::optional<Draw> {
    auto saved = twoNumbers(Prefs::getText(savedKey));
    if (!saved) return {};
    auto [group, reward] = *saved;
    bool isThere = group >= 0 && group < int(groups_.size()) && reward >= 0 &&
                   reward < int(groups_[size_t(group)].rewards().size());
    return isThere ? std::optional(Draw{group, reward}) : std::nullopt;
}

const RandomDailyBonusReward& RandomDailyBonusUserData::rollNewReward() {
    if (auto saved = savedReward()) {
        current_ = *saved;
    } else {
        // The group number can be up to 2; with only two groups it is limited to 1, the last one.
        current_.group = std::min(changeRewardGroup(), int(groups_.size()) - 1);
        current_.reward = groups_[size_t(current_.group)].rollIndex();
        Prefs::setText(savedKey, Text::format("{0},{1}", current_.group, current_.reward));
        Prefs::save();
    }
    return groups_[size_t(current_.group)].rewards()[size_t(current_.reward)];
}

std::vector<std::shared_ptr<ProductModel>> RandomDailyBonusUserData::remainingRewards() const {
    std::vector<std::shared_ptr<ProductModel>> others;
    for (auto& reward : groups_[size_t(current_.group)].rewards()) others.push_back(reward.product);
    // Removed by position, so another reward with the same goods stays in the list.
    others.erase(others.begin() + current_.reward);
    return others;
}

void RandomDailyBonusUserData::clearSavedReward() {
    Prefs::remove(savedKey);
    Prefs::save();
}

// Progress is a level or a quest since the last draw.
int RandomDailyBonusUserData::changeRewardGroup() const {
    auto prefs = D::i<IPersistentPrefs>();
    int level = Player::level();
    int quests = int(QuestLog::getAllQuests(int(QuestState::Abandoned)).size());
    auto last = twoNumbers(prefs->getString(counterKey, ""));
    // With nothing readable stored this counts as progress, and last->second isn't read. Any
    // difference counts, also a smaller number.
    bool hasProgress = !last || last->first != level || prefs->getInt(questsKey, -1) != quests;
    int counter = hasProgress ? 1 : last->second + 1;
    Player::data()->applyUDModifications({prefChange(counterKey, Text::format("{0},{1}", level, counter)),
                                          prefChange(questsKey, Text::toText(quests))});
    // Without progress the counter goes 1, 2, 3 and so on: draws 1 to 4 use group 0, draws 5 to 9
    // group 1, and from the tenth on group 2.
    return counter < 5 ? 0 : counter < 10 ? 1 : 2;
}

}
