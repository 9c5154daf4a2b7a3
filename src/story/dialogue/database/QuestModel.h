// A quest of the story, as a game entity: how far the player has come with it is in its QuestModelUserData.
#pragma once

#include "data/entities/GEUserData.h"
#include "story/dialogue/QuestState.h"

namespace game {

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
    static constexpr const char* stateFieldName = "state";

    explicit QuestModelUserData(GEModel& model);
    GEUDFieldNumeric state{*this, stateFieldName, 0, SyncStrategy::Max};
    GEUDFieldNumeric startTime{*this, "startTime", -1, SyncStrategy::Max};
    GEUDFieldNumeric seen{*this, "seen", 0, SyncStrategy::Max}; // 1: in the list of tasks

    static inline Event<const QuestModelUserData&> stateChangedEvent; // of any quest, whoever changed it

    QuestState questState() const;                      // Failure for an unknown code
    static std::optional<int> codeOf(QuestState state); // Failure has none

    static void describe(Describe<QuestModelUserData>&);
};

class QuestModel : public GEModel {
public:
    explicit QuestModel(int id = 0, std::string name = {}) : GEModel(id, std::move(name)) {}

    int baseRequiredStars = 1;
    int sortingNum = 0;

    std::shared_ptr<QuestModelUserData> questUserData() const; // null until the player's data was loaded

    static void describe(Describe<QuestModel>&);
};

}
