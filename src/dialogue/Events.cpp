/*
 * Sets the names under which the fields of the story's events are described. They are strings
 * apart from the members and don't all match them, as type is "Type" but questName stays
 * "questName", so renaming a member doesn't change the described name.
 */
#include "dialogue/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(QuestStateChanged) {
    d.field("Type", &QuestStateChanged::type);
    d.field("questName", &QuestStateChanged::questName);
    d.field("questState", &QuestStateChanged::questState);
    d.field("prevQuestState", &QuestStateChanged::prevQuestState);
    d.field("parentQuest", &QuestStateChanged::parentQuest);
    d.field("questCost", &QuestStateChanged::questCost);
}

// ConversationStarted, ConversationEnded and BarkConversationEnded inherit this description and
// add no fields.
DESCRIBE(ConversationEvent) {
    d.field("Conversation", &ConversationEvent::conversation);
    d.field("ConversationName", &ConversationEvent::conversationName);
}

DESCRIBE(IdleStarted) {
    d.field("Type", &IdleStarted::type);
    d.field("IsoActionEventType", &IdleStarted::isoActionEventType);
    d.field("IdleEventType", &IdleStarted::idleEventType);
    d.field("ConversationName", &IdleStarted::conversationName);
    d.field("ActorName", &IdleStarted::actorName);
}
DESCRIBE(TextInputShown) {
    d.field("Conversation", &TextInputShown::conversation);
    d.field("ConversationName", &TextInputShown::conversationName);
    d.field("VariableName", &TextInputShown::variableName);
}

}
