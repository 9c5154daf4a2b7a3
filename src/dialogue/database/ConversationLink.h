// Tells in which state of a quest a conversation is played.
#pragma once

#include "dialogue/QuestState.h"
#include "dialogue/database/DialogueModel.h"

namespace game {

class ConversationModel;
class QuestModel;

class ConversationLink : public DialogueModel {
public:
    static constexpr const char *conversationIdName = "conversationId", *linkedToName = "linkedTo",
                                *questStateName = "questState";

    explicit ConversationLink(int id = 0, std::string name = " ") : DialogueModel(id, std::move(name)) {}
    QuestState questState = QuestState::Active;
    std::string conversationId;      // its title
    std::string linkedTo;            // the quest
    std::weak_ptr<QuestModel> quest; // once all are there
    std::weak_ptr<ConversationModel> conversation;

    bool areValuesEqual(const DialogueModel& other) const override;
    static void describe(Describe<ConversationLink>&);
};

}
