/*
 * Works out the day and its progress from the states of the quests, afresh at each call.
 */
#include "story/quests/model/StoryDay.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/database/QuestLog.h"
#include "story/dialogue/database/QuestModel.h"
#include "story/quests/model/ProgressByStarsSetter.h"
#include "story/quests/model/QuestFocusGroup.h"

namespace game {

StoryDay StoryDay::current() {
    auto quests = D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>();
    ProgressByStarsSetter(quests, QuestFocusGroup::id());
    std::map<int, int> progress;
    for (auto& quest : quests) {
        QuestState state = QuestLog::getQuestState(quest->name());
        // A quest that has begun makes an entry for its day, though only an abandoned one adds to
        // it: 60 and 40 over on day 1 and one active on day 2 give day 2 at 0.
        if (state != QuestState::Unassigned)
            progress[quest->location] += state == QuestState::Abandoned ? quest->questDelta : 0;
    }
    // The map is sorted, so its last key is the latest day. With no quest begun it is day 1 at 0.
    int day = progress.empty() ? 1 : progress.rbegin()->first;
    return {DialogueDatabaseController::instance()->masterDatabase()->getLocation(day), progress[day]};
}

}
