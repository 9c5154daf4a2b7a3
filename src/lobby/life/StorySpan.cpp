/*
 * Tells whether the story is now between two quest states, by their order in the enum.
 */
#include "lobby/life/StorySpan.h"

#include "core/registry/ComponentProvider.h"
#include "dialogue/IQuestLog.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(StorySpan) {
    d.field("questName", &StorySpan::questName);
    d.field("questState", &StorySpan::questState);
    d.field("untilQuest", &StorySpan::untilQuest);
    d.field("untilState", &StorySpan::untilState);
}

static bool isReached(const std::string& quest, QuestState state) {
    auto quests = D::i<IQuestLog>();
    // Without a quest log nothing is reached: a span with a first quest hasn't begun, and one with
    // an end isn't over.
    return quests && quests->getQuestState(quest) >= state;
}

bool StorySpan::hasBegun() const { return questName.empty() || isReached(questName, questState); }

bool StorySpan::isOver() const { return !untilQuest.empty() && isReached(untilQuest, untilState); }

}
