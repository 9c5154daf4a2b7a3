// How far each quest has come, as the story's scripts see it: Item["answer_nora"].State is "Active".
//
// A quest only goes forward. Where the player's progress is kept is QuestModelUserData; UserDataBinder puts it in here.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"
#include "engine/base/Event.h"

namespace game {

class QuestLog {
public:
    static constexpr const char* stateField = "State";

    static std::string stateToString(QuestState state); // "Unassigned" unless it is exactly one
    static QuestState stringToState(const std::string& text);

    static QuestState getQuestState(const std::string& questName);
    // Tells QuestStateChanged of a quest that the database knows, unless silent. Failure can't be set.
    static void setQuestState(const std::string& questName, QuestState state, bool isSilent = false);
    // Unless silently; before the game event, and at once.
    static inline Event<std::string, QuestState> stateSet;

    static bool isQuestInStateMask(const std::string& questName, int mask) {
        return int(getQuestState(questName)) & mask;
    }
    static bool isQuestDone(const std::string& questName) {
        return isQuestInStateMask(questName, int(QuestState::Success) | int(QuestState::Failure));
    }

    // In the player's language.
    static std::string getQuestTitle(const std::string& questName);
    static std::string getQuestDescription(const std::string& questName); // for its state
    static std::string getQuestDescription(const std::string& questName, QuestState state);
    static void setQuestDescription(const std::string& questName, QuestState state, const std::string& text);

    static void addQuest(const std::string& title, const std::string& description,
                         QuestState state = QuestState::Unassigned);
    static void deleteQuest(const std::string& title);

    // Steps of a quest, from 1.
    static int getQuestEntryCount(const std::string& questName);
    static void addQuestEntry(const std::string& questName, const std::string& text);
    static std::string getQuestEntry(const std::string& questName, int entryNumber);
    static void setQuestEntry(const std::string& questName, int entryNumber, const std::string& text);
    static QuestState getQuestEntryState(const std::string& questName, int entryNumber);
    static void setQuestEntryState(const std::string& questName, int entryNumber, QuestState state);

    static bool isQuestTrackingEnabled(const std::string& questName);
    static void setQuestTracking(const std::string& questName, bool value);
    static bool isQuestAbandonable(const std::string& questName);

    // By name.
    static std::vector<std::string> getAllQuests(int stateMask = int(QuestState::Active));

    // What is said when somebody gives a quest up.
    static std::string getQuestAbandonSequence(const std::string& questName);
    static void setQuestAbandonSequence(const std::string& questName, const std::string& text);

    static void startQuest(const std::string& questName) { setQuestState(questName, QuestState::Active); }
    static void completeQuest(const std::string& questName) { setQuestState(questName, QuestState::Success); }
    static void abandonQuest(const std::string& questName) {
        setQuestState(questName, QuestState::Abandoned);
    }
};

}
