/*
 * Sums stars by walking backwards from a quest along its parent transitions, adding the share of
 * each quest found, with its direct parts.
 */
#include "quests/spare/QuestRequiredProgressCounter.h"

#include "dialogue/database/Transition.h"

namespace game {

int QuestRequiredProgressCounter::getRequired(const QuestModel& quest) {
    int stars = quest.requiredStars();
    for (auto& part : quest.subQuests)
        if (auto model = part.lock()) stars += model->requiredStars();
    return stars;
}

// Each counts once, also where ways join or close a circle.
int QuestRequiredProgressCounter::getTotalRequiredStars(const QuestModel& quest) {
    int stars = 0;
    std::vector<const QuestModel*> quests{&quest};
    // The list is both queue and memory, and grows during the loop, hence the index. If A follows
    // B and C, and both follow D, it becomes A, B, C, D.
    for (size_t i = 0; i < quests.size(); ++i) {
        stars += getRequired(*quests[i]);
        for (auto& transition : quests[i]->parentTransitions)
            if (auto source = transition->sourceQuest.lock();
                source && std::ranges::find(quests, source.get()) == quests.end())
                quests.push_back(source.get());
    }
    return stars;
}

}
