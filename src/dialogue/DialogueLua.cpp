/*
 * Reads and writes the Lua tables of the story: fields of records, variables, portraits and the
 * status of lines. Names pass through stringToTableIndex on both ways, so a value is found under
 * the key where it was put. Reading something that isn't there gives nothing, while setTableField
 * makes a missing record. initializeTables puts empty tables in place of the present ones, so it
 * belongs before any filling; setVariable calls it if Variable doesn't exist yet.
 */
#include "dialogue/DialogueLua.h"

#include "dialogue/DialogueLocalization.h"
#include "dialogue/LuaRelationships.h"
#include "engine/base/Text.h"

namespace game {

// Carriage returns vanish, and a line break becomes a backslash and an n. Different names can
// share a key: "a b" and "a-b" are both a_b.
std::string DialogueLua::stringToTableIndex(const std::string& name) {
    std::string key;
    for (char c : name) {
        if (c == '\n')
            key += "\\n";
        else if (c != '\r')
            key += c == '"' || c == ' ' || c == '-' ? '_' : c;
    }
    return key;
}

void DialogueLua::initializeTables() {
    for (auto name : {actorTable, itemTable, locationTable, conversationTable, variableTable})
        Script::setTable(name, Script::run("return {}").as<ScriptTable>());
    // Quest is the same table under a second name, not a copy, so a change through one is seen
    // through the other.
    Script::setTable("Quest", Script::table(itemTable));
    Script::table(variableTable).set("Alert", "");
    LuaRelationships::registerFunctions();
}

Lua::Result DialogueLua::getTableField(const std::string& table, const std::string& element,
                                       const std::string& field) {
    Lua::Result record(Script::table(table).get(stringToTableIndex(element)));
    return Lua::Result(record.asTable().get(stringToTableIndex(field)));
}

void DialogueLua::setTableField(const std::string& table, const std::string& element,
                                const std::string& field, const Value& value) {
    ScriptTable records = Script::table(table);
    if (!records) throw Error("Table not found in Lua environment: " + table);
    std::string key = stringToTableIndex(element);
    // A value that isn't a table is replaced by an empty record too.
    if (!records.get(key).is<ScriptTable>()) records.set(key, Script::run("return {}"));
    records.get(key).as<ScriptTable>().set(stringToTableIndex(field), value);
}

Lua::Result DialogueLua::getLocalizedTableField(const std::string& table, const std::string& element,
                                                const std::string& field) {
    // For "ru" the field "Name" is looked up as "Name ru", with the key Name_ru. An empty
    // translation counts as missing, and the plain field is given.
    if (std::string language = DialogueLocalization::language(); !language.empty())
        if (auto found = getTableField(table, element, field + " " + language); !found.asString().empty())
            return found;
    return getTableField(table, element, field);
}

Lua::Result DialogueLua::findVariable(const std::string& name) {
    return Lua::Result(Script::table(variableTable).get(stringToTableIndex(name)));
}

std::string DialogueLua::getVariable(const std::string& name) { return findVariable(name).asString(); }

void DialogueLua::setVariable(const std::string& name, const Value& value, bool isSilent) {
    if (!Script::table(variableTable)) initializeTables();
    Script::table(variableTable).set(stringToTableIndex(name), value);
    Lua::wasInvoked = true;
    // Raised after the value is set, so listeners already read the new one. They get the name as
    // it was given, not the key.
    if (!isSilent) onVariableValueChanged.raise(name, value);
}

namespace {

constexpr const char* portraitField = "Current Portrait";

// An empty portrait gives 0. "pic=3" gives 3, "pic=mood" gives the number in the variable mood,
// and a text without "pic=" gives 1. The result of a text that isn't empty is at least 1, so
// "pic=0" gives 1 and isn't mistaken for no choice.
int picOf(const std::string& portrait) {
    if (portrait.empty()) return 0;
    std::string number = portrait.starts_with("pic=") ? portrait.substr(4) : "1";
    auto pic = Text::parse<int>(number);
    return std::max(pic ? *pic : DialogueLua::findVariable(number).asInt(), 1);
}

}

int DialogueLua::getCurrentPortrait(const std::string& actor) {
    return picOf(getTableField(actorTable, actor, portraitField).asString());
}

// "default" is stored as an empty text and so gives 0. The text is stored rather than its number,
// so a portrait that names a variable follows that variable at each later reading.
int DialogueLua::setCurrentPortrait(const std::string& actor, const std::string& portrait) {
    std::string stored = portrait == "default" ? "" : portrait;
    setTableField(actorTable, actor, portraitField, stored);
    return picOf(stored);
}

// Set silently, so onVariableValueChanged isn't raised for these two.
void DialogueLua::setParticipants(const std::string& actor, const std::string& conversant) {
    setVariable("Actor", actor, true);
    setVariable("Conversant", conversant, true);
}

namespace {

// Follows Conversation, then the conversation's id, then Dialog, then the line's id. The ids are
// used as numbers, not as keys made from names.
ScriptTable statusOf(int conversationId, int entryId) {
    Lua::Result conversation(Script::table(DialogueLua::conversationTable).get(conversationId));
    Lua::Result lines(conversation.asTable().get("Dialog"));
    return Lua::Result(lines.asTable().get(entryId)).asTable();
}

}

void DialogueLua::markDialogueEntry(int conversationId, int entryId, const char* status) {
    if (!includeSimStatus) return;
    // A line that isn't in the table is passed over; no record is made for it.
    if (auto entry = statusOf(conversationId, entryId)) entry.set("SimStatus", status);
}
void DialogueLua::markDialogueEntryUntouched(int conversationId, int entryId) {
    markDialogueEntry(conversationId, entryId, "Untouched");
}
void DialogueLua::markDialogueEntryOffered(int conversationId, int entryId) {
    // Having been shown outranks being offered, so a line that is offered again keeps
    // WasDisplayed.
    if (getDialogueEntryStatus(conversationId, entryId) != "WasDisplayed")
        markDialogueEntry(conversationId, entryId, "WasOffered");
}
void DialogueLua::markDialogueEntryDisplayed(int conversationId, int entryId) {
    markDialogueEntry(conversationId, entryId, "WasDisplayed");
}
std::string DialogueLua::getDialogueEntryStatus(int conversationId, int entryId) {
    return Lua::Result(statusOf(conversationId, entryId).get("SimStatus")).asString();
}

}
