/*
 * Splits the quests of a focus group by location and, within each, turns prices into whole per
 * cent by the largest remainder, then moves the shares of parts to their main quests.
 */
#include "quests/model/ProgressByStarsSetter.h"

#include "core/log/DebugConsole.h"

namespace game {

ProgressByStarsSetter::ProgressByStarsSetter(const Quests& models, int focusGroup) {
    std::map<int, Quests> days;
    for (auto& quest : models)
        if (quest->hasFocusGroup(focusGroup)) days[quest->location].push_back(quest);
    for (auto& [day, quests] : days) share(quests);
}

void ProgressByStarsSetter::share(const Quests& ofOneDay) {
    struct Share {
        QuestModel* quest;
        int stars, remainder;
    };
    int stars = 0, left = 100;
    std::vector<Share> shares;
    for (auto& quest : ofOneDay) {
        quest->questDelta = 0;
        if (quest->isFinal || quest->requiredStars() <= 0) continue;
        shares.push_back({quest.get(), quest->requiredStars(), 0});
        stars += shares.back().stars;
    }
    for (Share& share : shares) {
        // Prices 1 and 2 give 33 with remainder 1 and 66 with remainder 2; the 1 left over goes to
        // the second, which ends with 67. A day without priced quests has no shares, so nothing is
        // divided by 0.
        share.quest->questDelta = share.stars * 100 / stars;
        share.remainder = share.stars * 100 % stars;
        left -= share.quest->questDelta;
    }
    // What rounding left over goes to those who lost most.
    std::ranges::stable_sort(shares, std::greater(),
                             [](const Share& share) { return std::pair(share.remainder, share.stars); });
    for (Share& share : shares)
        if (left > 0) ++share.quest->questDelta, --left;
    // This comes after the rounding, since parts take shares by their own prices; emptying the
    // part keeps the sum as it was.
    for (auto& quest : ofOneDay) {
        auto main = quest->parentQuest.lock();
        if (main)
            main->questDelta += std::exchange(quest->questDelta, 0);
        else if (!quest->parentQuestName.empty())
            DebugConsole::log("QUEST :: " + quest->name() + " :: has parent name :: " +
                                  quest->parentQuestName + " :: but no parent quest linked",
                              LogType::Error);
    }
}

}
