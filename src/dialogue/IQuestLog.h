// How far the story has come, for the island below it. Who registers it knows all quests.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"

namespace game {

class IQuestLog {
public:
    virtual ~IQuestLog() = default;

    virtual QuestState getQuestState(const std::string& questName) const = 0; // Unassigned for an unknown one
    // Nothing: there is no such quest.
    virtual std::optional<int> sortingNum(const std::string& questName) const = 0;
};

}
