// A quest of the story, as a game entity: how far the player has come with it is in its QuestModelUserData. Its texts and
// conversations are in the record of the same name in the database.
#pragma once

#include "data/entities/GEUserData.h"
#include "dialogue/QuestState.h"
#include "dialogue/database/Condition.h"
#include "dialogue/database/DialogueModel.h"

namespace game {

namespace parlivo {
class Quest;
}
class ConversationLink;
class QuestModel;
class Transition;

class QuestModelUserData : public GEUserData {
public:
    // As they are stored. A code never goes back, whatever other devices say.
    enum StateCode {
        UNASSIGNED_STATE_IND = 0,
        ACTIVE_STATE_IND = 10,
        CAN_BE_DONE_STATE_IND = 15,
        SUCCESS_STATE_IND = 20, // paid
        BUILDING_IN_PROCESS_STATE_IND = 30,
        FINAL_STATE_IND = 40,
        READY_TO_BE_ABANDONED_STATE_IND = 60,
        ABANDONED_STATE_IND = 70, // over
    };
    static constexpr const char *stateFieldName = "state", *startTimeFieldName = "startTime",
                                *seenFieldName = "seen";

    explicit QuestModelUserData(GEModel& model);
    GEUDFieldNumeric state{*this, stateFieldName, 0, SyncStrategy::Max};
    GEUDFieldNumeric startTime{*this, startTimeFieldName, -1, SyncStrategy::Max};
    GEUDFieldNumeric seen{*this, seenFieldName, 0, SyncStrategy::Max}; // 1: in the list of tasks

    static inline Event<const QuestModelUserData&> stateChangedEvent; // of any quest, whoever changed it

    std::shared_ptr<QuestModel> quest() const;
    QuestState questState() const;                      // Failure for an unknown code
    static std::optional<int> codeOf(QuestState state); // Failure has none

    // For Failure none, with an error.
    UDModifications createQuestStateModifications(QuestState state) const;
    UDModifications createQuestSeenModification(int value) const;

    static void describe(Describe<QuestModelUserData>&);
};

// A focus group that plays the quest, with its price; -1: the base price.
struct QuestNodeFGInfo {
    int fgId = 1, stars = -1;
    static void describe(Describe<QuestNodeFGInfo>&);
};

// Says what quests cost; without one they cost their base price.
class IQuestStarsProvider {
public:
    virtual ~IQuestStarsProvider() = default;
    virtual int requiredStars(const QuestModel& quest) const = 0;
};

class QuestModel : public DialogueModel {
public:
    explicit QuestModel(int id = 0, std::string name = {}) : DialogueModel(id, std::move(name)) {}
    static std::shared_ptr<QuestModel> of(const parlivo::Quest& record);

    int trigEvent = 0;              // moments of the author's tool, a bit each
    std::string eventName = "NONE"; // the game event that it waits for; see RequiredEventDataNode
    std::string eventArgs;          // what that must carry
    std::string requiredBundleName;
    int location = -1; // the day of the story
    bool isFinal = false;
    std::string parentQuestName; // of a part of another quest
    int baseRequiredStars = 1;
    std::string locationBlueprint;
    std::vector<std::string> notHidingPers;
    int seasonId = 0;
    std::vector<QuestNodeFGInfo> focusGroups{1};
    int sortingNum = 0;
    Condition questCondition;
    std::string requiredResource = "star";

    // Set once all are there.
    int questDelta = 0;
    std::weak_ptr<QuestModel> parentQuest;
    std::vector<std::weak_ptr<QuestModel>> subQuests;
    std::shared_ptr<parlivo::Quest> databaseRecord;
    std::vector<std::shared_ptr<Transition>> childTransitions, parentTransitions;
    std::vector<std::shared_ptr<ConversationLink>> conversationLinks;

    int requiredStars() const;
    bool canStartNextQuest() const; // it is over, or as good as that
    bool hasFocusGroup(int fgId) const;
    std::string questConditionString() const { return questCondition.toJson().toString(); }
    void setQuestConditionString(const std::string& text) { questCondition.parseJson(text); }

    std::shared_ptr<QuestModelUserData> questUserData() const; // null until the player's data was loaded

    static void describe(Describe<QuestModel>&);
};

}
