/*
 * Gives scripts a small store of statuses and relationships between pairs of records, and two
 * helpers for texts. The store is two maps shared by all scripts, and keyOf() builds the keys for
 * both of them. Set, Inc and Dec write through the reference that relationship() returns.
 */
#include "dialogue/LuaRelationships.h"

#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

namespace {

// The key is "first,second", so the direction counts: A towards B is another entry than B towards
// A.
std::map<std::string, std::string> statuses;
// The key also holds the kind of relationship in single quotes, as in A,B,'love', so a pair can
// have several values.
std::map<std::string, float> relationships;

// Commas, semicolons and quotes divide the stored forms.
std::string sanitize(std::string text) {
    // Since separators inside names become underscores, the commas and quotes that the keys add
    // stay unambiguous: "a,b" turns into "a_b".
    for (char& c : text)
        if (std::string_view(",;\"'").find(c) != std::string_view::npos) c = '_';
    return text;
}

// Takes the field Name of the tables in the first two arguments. If either is missing or empty, it
// logs a warning and returns INVALID, which has no comma and so can't collide with the key of a
// real pair.
std::string keyOf(const ScriptArgs& args, const char* kind) {
    std::string names[2];
    for (int i = 0; i < 2; ++i) {
        names[i] = Lua::Result(Lua::Result(args[i]).asTable().get("Name")).asString();
        if (!names[i].empty()) continue;
        DebugConsole::log(Text::format("Parlivo: Syntax error in {0} function", kind), LogType::Warning);
        return "INVALID";
    }
    return sanitize(DialogueLua::stringToTableIndex(names[0])) + "," +
           sanitize(DialogueLua::stringToTableIndex(names[1]));
}

// The map creates a missing entry with 0, so an unknown relationship reads as 0 and Inc and Dec
// can start from there. Merely reading one stores it too.
float& relationship(const ScriptArgs& args) {
    std::string key = keyOf(args, "relationship");
    return relationships[key == "INVALID" ? key : key + ",'" + sanitize(Script::toText(args[2])) + "'"];
}

// What is no number counts as 0, so Inc and Dec then leave the value as it was.
float amount(const ScriptArgs& args) { return Lua::Result(args[3]).asFloat(); }

// Splits the text at the bars and returns one part: "a|b|c" gives a, b or c.
Value randomElement(const ScriptArgs& args) {
    auto elements = Text::split(Lua::Result(args[0]).asString(), "|");
    return elements[size_t(Random::shared().range(0, int(elements.size())))];
}

}

void LuaRelationships::registerFunctions() {
    // The maps outlive a single story, so they are emptied here before the functions are
    // registered again.
    statuses.clear();
    relationships.clear();
    Lua::registerFunction("GetStatus", [](const ScriptArgs& args) -> Value {
        // Looks up with find, so asking for an unknown status gives an empty text and stores
        // nothing.
        auto found = statuses.find(keyOf(args, "status"));
        return found == statuses.end() ? "" : found->second;
    });
    Lua::registerFunction("SetStatus", [](const ScriptArgs& args) -> Value {
        statuses[keyOf(args, "status")] = sanitize(Script::toText(args[2]));
        return {};
    });
    Lua::registerFunction("GetRelationship",
                          [](const ScriptArgs& args) { return Value(relationship(args)); });
    Lua::registerFunction("SetRelationship", [](const ScriptArgs& args) -> Value {
        relationship(args) = amount(args);
        return {};
    });
    Lua::registerFunction("IncRelationship", [](const ScriptArgs& args) -> Value {
        relationship(args) += amount(args);
        return {};
    });
    Lua::registerFunction("DecRelationship", [](const ScriptArgs& args) -> Value {
        relationship(args) -= amount(args);
        return {};
    });
    Lua::registerFunction("GetLocalizedText", [](const ScriptArgs& args) {
        std::string names[3];
        for (int i = 0; i < 3; ++i) names[i] = Lua::Result(args[i]).asString();
        return Value(DialogueLua::getLocalizedTableField(names[0], names[1], names[2]).asString());
    });
    Lua::registerFunction("RandomElement", randomElement);
}

}
