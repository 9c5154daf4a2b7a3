// A part of the story: from a quest's state on, until one of that or another quest.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"
#include "engine/base/Type.h"

namespace game {

struct StorySpan {
    std::string questName;                         // empty: from the beginning
    QuestState questState = QuestState::Abandoned; // then, or later
    std::string untilQuest;                        // empty: for ever
    QuestState untilState = QuestState::Abandoned;

    bool isNow() const { return hasBegun() && !isOver(); }
    bool isOver() const;
    static void describe(Describe<StorySpan>&);

private:
    bool hasBegun() const;
};

}
