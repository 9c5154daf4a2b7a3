// Makes the triggers of quests and of their conversations: at the first visit of a lobby for those that can begin soon,
// later for each quest that goes on, and for those behind it.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ConversationLink;
class QuestModel;

class DialogueFactoriesController : public Scriptlet, public IStartService {
public:
    static constexpr int triggerCreationDepth = 2; // quests ahead

    bool initialized() const { return initialized_; }
    void updateAllTriggers(); // there are new quests
    void createTriggersForQuestAndChildren(const std::string& questName, int depth = triggerCreationDepth);

    void make() override;
    void onNewProgress() override {
        if (initialized_) updateAllTriggers();
    }
    void onStart() override { startSteplet(createInLobby()); }
    static void describe(Describe<DialogueFactoriesController>&);

private:
    Steplet createInLobby();
    void createTriggersForQuest(const std::shared_ptr<QuestModel>& quest);
    void createConversationTrigger(const ConversationLink& link) const;
    static bool isAppeared(const QuestModel& quest);
    static bool isAbandoned(const QuestModel& quest);
    static bool canAppearSoon(const QuestModel& quest);

    std::set<std::string> createdTriggersForQuests_;
    bool initialized_ = false;
};

}
