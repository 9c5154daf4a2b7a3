// An item of the lobby's start: opens the list of tasks when one of the first day can be paid.
#pragma once

#include "quests/triggers/ConversationStarters.h"

namespace game {

class OpenQuestLogOnLoad : public CommonQuestLogScenarioItem {
public:
    static constexpr const char* popup = "QuestLog/questLogPopup";

    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<OpenQuestLogOnLoad>&);
};

}
