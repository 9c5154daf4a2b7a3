// A conversation of the story, as a game entity: what starts it. Its lines are in the record of the same title in the
// database. The running conversation is parlivo::ConversationModel.
#pragma once

#include "data/entities/GEUserData.h"
#include "dialogue/QuestState.h"
#include "dialogue/database/Condition.h"
#include "dialogue/database/DialogueModel.h"
#include "dialogue/database/RequiredEventDataNode.h"

namespace game {

class ConversationModelUserData : public GEUserData {
public:
    static constexpr const char* stateFieldName = "state";

    using GEUserData::GEUserData;
    GEUDFieldNumeric state{*this, stateFieldName, 0, SyncStrategy::Max, 0, 1};

    static void describe(Describe<ConversationModelUserData>&);
};

class ConversationModel : public DialogueModel {
public:
    static constexpr const char *conversationIdName = "conversationId", *triggerEventName = "triggerEvent",
                                *conversationConditionName = "conversationCondition";
    static constexpr int onUse = 32;

    explicit ConversationModel(int id = -1, std::string name = {}) : DialogueModel(id, std::move(name)) {}

    int trigEvent = onUse; // moments of the author's tool, a bit each
    RequiredEventDataNode event_;
    QuestState requiredQuestState = QuestState::Active;
    Condition conversationCondition;

    bool areValuesEqual(const DialogueModel& other) const override;
    JSONClass toJson(bool saveClassType = false) const override;
    void fromJson(const JSONNode& json) override;
    static void describe(Describe<ConversationModel>&);
};

}
