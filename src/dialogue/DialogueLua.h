// The tables in which the story's scripts find what it knows: Variable, Actor, Item (also called Quest), Location and
// Conversation. DatabaseLua fills them from the database.
//
// Names of records and fields become keys without quotes, blanks and hyphens: "Old Mill" is Old_Mill.
#pragma once

#include "dialogue/Lua.h"
#include "engine/base/Event.h"

namespace game {

class DialogueLua {
public:
    static constexpr const char *actorTable = "Actor", *itemTable = "Item", *locationTable = "Location",
                                *conversationTable = "Conversation", *variableTable = "Variable";

    static std::string stringToTableIndex(const std::string& name);
    static void initializeTables(); // empty ones

    // Of a record's element in one of the tables; nothing when there is no such thing.
    static Lua::Result getTableField(const std::string& table, const std::string& element,
                                     const std::string& field);
    // Adds the element if need be. Throws when there is no such table.
    static void setTableField(const std::string& table, const std::string& element, const std::string& field,
                              const Value& value);
    // In the player's language if it was written, for reading.
    static Lua::Result getLocalizedTableField(const std::string& table, const std::string& element,
                                              const std::string& field);

    static Lua::Result getQuestField(const std::string& quest, const std::string& field) {
        return getTableField(itemTable, quest, field);
    }
    static void setQuestField(const std::string& quest, const std::string& field, const Value& value) {
        setTableField(itemTable, quest, field, value);
    }

    static bool doesVariableExist(const std::string& name) { return !findVariable(name).isNil(); }
    static Lua::Result findVariable(const std::string& name);
    static std::string getVariable(const std::string& name); // as a text, empty when it was never set
    static void setVariable(const std::string& name, const Value& value, bool isSilent = false);
    // Name and value, unless it was set silently.
    static inline Event<std::string, Value> onVariableValueChanged;

    // The mood that somebody keeps in lines that say none, from 1; 0 when nobody has chosen one. A portrait is "pic=3",
    // "pic=variable" or "default".
    static int getCurrentPortrait(const std::string& actor);
    static int setCurrentPortrait(const std::string& actor, const std::string& portrait);

    static void setParticipants(const std::string& actor, const std::string& conversant);

    // Which lines were offered and shown, for scripts that ask. Off unless somebody needs it.
    static inline bool includeSimStatus = false;
    static void markDialogueEntryUntouched(int conversationId, int entryId);
    static void markDialogueEntryOffered(int conversationId, int entryId); // unless it was shown before
    static void markDialogueEntryDisplayed(int conversationId, int entryId);
    static std::string getDialogueEntryStatus(int conversationId, int entryId);

private:
    static void markDialogueEntry(int conversationId, int entryId, const char* status);
};

}
