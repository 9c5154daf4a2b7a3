/*
 * Derives the story's days from the states of its quests, grouping them by location number. One
 * way finds the latest day begun and its progress, the other the days in which the player's focus
 * group has nothing left open.
 */
#include "quests/model/StoryDay.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "quests/model/ProgressByStarsSetter.h"
#include "quests/model/QuestFocusGroup.h"

namespace game {

std::string StoryDay::card() const {
    return location ? "story/cards/card_" + Text::toText(location->id) : "";
}

StoryDay StoryDay::current() {
    auto manager = D::i<AbstractGEManager>();
    if (!manager) return {};
    auto quests = manager->getModelManager()->getModels<QuestModel>();
    ProgressByStarsSetter(quests, QuestFocusGroup::id());
    std::map<int, int> progress;
    for (auto& quest : quests) {
        QuestState state = QuestLog::getQuestState(quest->name());
        // A quest that has begun but isn't over adds 0, yet it creates the entry, and so its day
        // counts as begun. One Active quest and one Abandoned with a delta of 20 make 20.
        if (state != QuestState::Unassigned)
            progress[quest->location] += state == QuestState::Abandoned ? quest->questDelta : 0;
    }
    // The map is sorted, so its last key is the latest day. Before the first quest it is day 1
    // with progress 0.
    int day = progress.empty() ? 1 : progress.rbegin()->first;
    return {DialogueDatabaseController::instance()->masterDatabase()->getLocation(day), progress[day]};
}

std::vector<std::shared_ptr<parlivo::Location>> StoryDay::full() {
    constexpr int isOver = int(QuestState::ReadyToBeAbandoned) | int(QuestState::Abandoned);
    std::map<int, bool> days;
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        if (quest->hasFocusGroup(QuestFocusGroup::id()))
            days.try_emplace(quest->location, true).first->second &=
                QuestLog::isQuestInStateMask(quest->name(), isOver);
    std::vector<std::shared_ptr<parlivo::Location>> full;
    // A day starts as full, and a single open quest turns it to false for good. Days without
    // quests of the group have no entry here.
    for (auto& [day, isFull] : days)
        if (auto location = DialogueDatabaseController::instance()->masterDatabase()->getLocation(day);
            isFull && location)
            full.push_back(location);
    return full;
}

}
