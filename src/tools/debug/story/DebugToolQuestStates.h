// The quests that are under way, and the states to which each can go on.
#pragma once

#include "dialogue/QuestState.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "tools/debug/DebugSceneDependedTool.h"

namespace game {

class DebugToolQuestStates : public DebugSceneDependedTool {
public:
    Ref<DropDown> questsList, questStatesList;
    Ref<Button> setStateButton;

    void onLocationLoaded();
    void onQuestSelected(int index);
    void setStateAction();
    static void describe(Describe<DebugToolQuestStates>&);

protected:
    void init() override;
    Steplet loadingSteplet() override;
    void turnOff() override {}

private:
    struct QuestHolder {
        std::string name;
        QuestState state; // when the list was made
    };
    std::vector<QuestHolder> quests_;
};

}
