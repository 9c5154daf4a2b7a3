// The rules by which quests go on:
//
//   Unassigned > Active > CanBeDone > Success > BuildingInProcess > FinalState > ReadyToBeAbandoned > Abandoned
//
// Its trigger makes a quest Active, the player pays for one that CanBeDone, and the list of tasks abandons it in the end.
// Between that, a state with a conversation lasts until that has ended, and BuildingInProcess until the thing stands;
// other states pass by themselves. So one that was cut off anywhere goes on at the next start.
#pragma once

#include "core/ports/IStartService.h"
#include "dialogue/Events.h"
#include "dialogue/IQuestLog.h"
#include "quests/model/BaseQuestController.h"

namespace game {

class QuestModel;
struct IsoActionEvent;

class QuestController : public std::enable_shared_from_this<QuestController>,
                        public BaseQuestController,
                        public IQuestLog,
                        public IStartService {
public:
    using BaseQuestController::makeQuest;
    bool makeQuest(const Quest& quest) override;
    bool isAbleToComplete(const Quest& quest) const override;
    void abandonQuest(const std::string& questName) override;
    Quest getQuest(const std::string& name) const override;

    void tryFixBlockedQuests(); // whose next step was lost

    // Names of the quests in one of these states, the last first.
    std::vector<std::string> getAllQuests(int stateMask, bool sortByName = false) const;
    std::vector<std::shared_ptr<QuestModel>> getAllQuestModelsByState(int stateMask) const;
    QuestState getQuestState(const std::string& title) const override;
    std::optional<int> sortingNum(const std::string& questName) const override;

    void make() override;
    static void describe(Describe<QuestController>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);
    void onIsoAction(const IsoActionEvent& event);
    void onConversationEnded();
    void onBuildCompleted(const std::string& objectName);
    // In a conversation of this title, or in any.
    static bool isTalkedAbout(const parlivo::Quest& quest, QuestState state, const std::string& title = {});
    void goOn(const parlivo::Quest& quest, QuestState state); // once nobody talks about that state any more
    void onBuildingInProcessConversationCompleted(const parlivo::Quest& quest);
    void tryShiftQuestState(const parlivo::Quest& quest, QuestState state);
    void addNeededBundles(std::vector<std::string>& names) const; // of what has been paid
    bool trySetMainQuestSuccess(const QuestModel& part);
};

}
