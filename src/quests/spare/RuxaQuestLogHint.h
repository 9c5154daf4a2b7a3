// Another lesson for the list of tasks: a popup that points at the button of a row. It comes once on each device.
#pragma once

#include "quests/questlog/QuestTemplateExtended.h"

namespace game {

class RuxaQuestLogHint : public Scriptlet {
public:
    std::string playerPrefsKey = "questLogHintShowed", popupResource = "QuestButtonHint/QuestButtonHint",
                localizationKey = "questLogHint";
    Ref<QuestTemplateExtended> firstQuestObject;

    void init(Ref<QuestTemplateExtended> entry);
    static void describe(Describe<RuxaQuestLogHint>&);
};

}
