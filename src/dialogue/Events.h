// What the story tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"
#include "engine/base/Type.h"

namespace game {

// Tells that a quest has gone from prevQuestState to questState. The event's name is also the
// default of type and so appears among the fields. Both states are Unassigned until they are set.
struct QuestStateChanged {
    static constexpr const char* eventName = "QuestStateEvent";
    std::string type = eventName, questName;
    QuestState questState = QuestState::Unassigned, prevQuestState = QuestState::Unassigned;
    std::optional<std::string> parentQuest = {}; // of a part of another quest
    std::optional<int> questCost = {};           // in stars
    static void describe(Describe<QuestStateChanged>&);
};

// What the events of a conversation have in common. Without a value conversationName is absent,
// which is not the same as an empty name.
struct ConversationEvent {
    std::string conversation = "Start";
    std::optional<std::string> conversationName;
    static void describe(Describe<ConversationEvent>&);
};
// This type and the next two differ only in eventName; the default "Start" of conversation holds
// for all three.
struct ConversationStarted : ConversationEvent {
    static constexpr const char* eventName = "Conversation.Start";
};
struct ConversationEnded : ConversationEvent {
    static constexpr const char* eventName = "Conversation.End";
};
struct BarkConversationEnded : ConversationEvent {
    static constexpr const char* eventName = "BarkConversation.End";
};

// Somebody began to talk in bubbles.
struct IdleStarted {
    // Here type isn't the event's name: that is "Idle.Start", while the field begins as
    // "IsoActionEvent".
    static constexpr const char* eventName = "Idle.Start";
    std::string type = "IsoActionEvent", isoActionEventType = "Idle", idleEventType;
    std::string conversationName, actorName;
    static void describe(Describe<IdleStarted>&);
};

struct TextInputShown { // the player is asked for a text
    static constexpr const char* eventName = "Conversation.TextInputShow";
    std::string conversation = "TextInputShow", conversationName, variableName;
    static void describe(Describe<TextInputShown>&);
};

}
