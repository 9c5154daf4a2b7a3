/*
 * Runs script text and turns what it returns into C++ values. An error in a script is caught here
 * and becomes an empty Result, which reads as false, 0 or an empty text.
 */
#include "dialogue/Lua.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "engine/libs/ScriptError.h"

namespace game {

bool Lua::Result::asBool() const {
    return value_.is<bool>() ? value_.as<bool>() : Text::lower(asString()) == "true";
}
// Goes by way of the text, so the text "3" counts as 3 too.
int Lua::Result::asInt() const { return Text::parse<int>(asString()).value_or(0); }
float Lua::Result::asFloat() const { return Text::parse<float>(asString()).value_or(0); }

Lua::Result Lua::run(const std::string& code) {
    if (code.empty()) return {};
    // Set before the run, since a script that fails halfway may already have changed variables.
    wasInvoked = true;
    try {
        return Result(Script::run(code));
    } catch (const ScriptError& error) {
        // Conditions may be asked again and again, so each faulty text is logged once only.
        static std::set<std::string> known;
        if (known.insert(code).second)
            DebugConsole::log(Text::format("Parlivo: Lua failed: '{0}': {1}", code, error.what()),
                              LogType::Warning);
        return {};
    }
}

bool Lua::isTrue(const std::string& condition) {
    return condition.find_first_not_of(" \t\r\n") == condition.npos || run("return " + condition).asBool();
}

}
