// Lists the quests that the player follows, with their steps. It is made anew when a conversation ends, and when its node is
// sent "OnQuestTrackingEnabled", "OnQuestTrackingDisabled" or "UpdateTracker".
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Label.h"

namespace game {

class IConversationController;

class VexelUIQuestTrackTemplate : public Scriptlet {
public:
    Ref<Label> description, entryDescription; // the quest; its steps, below each other
    static void describe(Describe<VexelUIQuestTrackTemplate>&);
};

class VexelUIQuestTracker : public Scriptlet {
public:
    enum class QuestDescriptionSource { Title, Description };

    Ref<SceneNode> container;
    Ref<VexelUIQuestTrackTemplate> questTrackTemplate; // copied into it
    bool showActiveQuests = true, showCompletedQuests = false;
    bool showCompletedEntryText = false; // the quest's own words for a step that is over
    QuestDescriptionSource questDescriptionSource = QuestDescriptionSource::Title;

    void updateTracker();

    void onStart() override;
    static void describe(Describe<VexelUIQuestTracker>&);

private:
    void addLine(const std::string& questName);
    std::string entriesOf(const std::string& questName) const;
    void onConversationEnded(std::shared_ptr<IConversationController>) { updateTracker(); }

    std::vector<Ref<SceneNode>> instantiatedItems_;
};

}
