// Items of the lobby's start that begin a conversation.
#pragma once

#include "dialogue/database/Quest.h"
#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class CommonQuestLogScenarioItem : public AbstractScenarioItem {
public:
    // Its turn has come, and the stars suffice.
    static bool canQuestBeDone(const std::shared_ptr<parlivo::Quest>& quest);
    static void describe(Describe<CommonQuestLogScenarioItem>&);
};

// One that a quest has when it can be paid.
class StartConversationOnLoad : public CommonQuestLogScenarioItem {
public:
    std::string questName, specialConversationTitle;
    float delay = 0; // seconds

    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<StartConversationOnLoad>&);
};

// The one that was broken off when the player left.
class RestartConversationOnLoad : public AbstractScenarioItem {
public:
    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<RestartConversationOnLoad>&);
};

}
