// What the story tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"
#include "story/dialogue/QuestState.h"

namespace game {

// A quest's change from one state to another. `type` starts out as eventName, and both states are
// Unassigned until the sender fills them in.
struct QuestStateChanged {
    static constexpr const char* eventName = "QuestStateEvent";
    std::string type = eventName, questName;
    QuestState questState = QuestState::Unassigned, prevQuestState = QuestState::Unassigned;
    static void describe(Describe<QuestStateChanged>&);
};

}
