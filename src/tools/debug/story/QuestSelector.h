// Jumps to a quest of the story, and pays for it.
#pragma once

#include "engine/ui/DropDown.h"
#include "tools/debug/BaseDebugComponent.h"
#include "tools/debug/story/StoryProgress.h"

namespace game {

class QuestSelector : public BaseDebugComponent {
public:
    Ref<DropDown> locationDropDown, questsDropDown; // the days, and the quests of the chosen one

    void updateQuests();
    void selectQuest();
    static void describe(Describe<QuestSelector>&);

protected:
    void init() override;

private:
    static std::string nameOf(int location) { return "Day " + std::to_string(location); }

    StoryProgress::Quests questsModelsCache_;
};

}
