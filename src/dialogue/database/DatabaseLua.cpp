#include "dialogue/database/DatabaseLua.h"

#include "dialogue/DialogueLua.h"
#include "engine/base/Text.h"

namespace game {

using namespace parlivo;

namespace {

Value valueOf(const std::string& text, parlivo::FieldType type) {
    switch (type) {
    case parlivo::FieldType::Number:
    case parlivo::FieldType::Actor:
    case parlivo::FieldType::Item:
    case parlivo::FieldType::Location:
        return engine::Text::parse<double>(text).value_or(0);
    case parlivo::FieldType::Boolean:
        return engine::Text::lower(text) == "true";
    default:
        return text;
    }
}

ScriptTable makeTable() { return Script::run("return {}").as<ScriptTable>(); }

ScriptTable makeElement(const std::vector<parlivo::Field>& fields) {
    ScriptTable element = makeTable();
    element.set("Status", "");
    for (auto& field : fields)
        if (!field.title.empty())
            element.set(DialogueLua::stringToTableIndex(field.title), valueOf(field.value, field.type));
    return element;
}

template<class T> void addRecords(const char* tableName, const DialogueDatabase::List<T>& records) {
    ScriptTable table = Script::table(tableName);
    for (auto& record : records)
        if (std::string key = DialogueLua::stringToTableIndex(record->name);
            table.get(key).template is<ScriptNil>())
            table.set(key, makeElement(record->fields));
}

}

void DatabaseLua::add(const DialogueDatabase& database) {
    addRecords(DialogueLua::actorTable, database.actors);
    addRecords(DialogueLua::itemTable, database.items);
    addRecords(DialogueLua::locationTable, database.locations);
    for (auto& variable : database.variables)
        if (!DialogueLua::doesVariableExist(variable->name))
            DialogueLua::setVariable(variable->name, valueOf(variable->initialValue(), variable->type()),
                                     true);
    ScriptTable conversations = Script::table(DialogueLua::conversationTable);
    for (auto& conversation : database.conversations) {
        ScriptTable element = makeElement(conversation->fields), lines = makeTable();
        element.set("Dialog", lines);
        conversations.set(conversation->id, element);
        if (!DialogueLua::includeSimStatus) continue;
        for (auto& entry : conversation->dialogueEntries) {
            lines.set(entry->id, makeTable());
            DialogueLua::markDialogueEntryUntouched(conversation->id, entry->id);
        }
    }
    Lua::run(database.globalUserScript);
}

}
