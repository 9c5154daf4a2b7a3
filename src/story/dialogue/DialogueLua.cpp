/*
 * Reads and writes the story's variables in a table of the script engine, so C++ code and scripts
 * share one set of values.
 */
#include "story/dialogue/DialogueLua.h"

#include "engine/libs/Script.h"

namespace game {

std::string DialogueLua::getVariable(const std::string& name) {
    Value value = Script::table("Variable").get(name);
    return value.is<ScriptNil>() ? "" : Script::toText(value);
}

void DialogueLua::setVariable(const std::string& name, const Value& value, bool isSilent) {
    if (!Script::table("Variable")) Script::run("Variable = {}");
    Script::table("Variable").set(name, value);
    // Raised after the table is written, so a listener that reads the variable gets the new value.
    // Setting an equal value raises it too.
    if (!isSilent) onVariableValueChanged.raise(name, value);
}

}
