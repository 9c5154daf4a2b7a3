// Teaches the list of tasks: all but one row is dimmed, and an arrow points at its button.
#pragma once

#include "quests/questlog/QuestTemplateExtended.h"

namespace game {

class QuestLogOnQuestHint : public Scriptlet {
public:
    Ref<SceneNode> questTemplateParent, arrowContainer;
    Ref<Label> text;

    void init(Ref<QuestTemplateExtended> entry, const std::string& key, Action<> onPressed);

    static void describe(Describe<QuestLogOnQuestHint>&);
};

}
