/*
 * Passes the calls on to one shared ScriptState, which the first call makes, whichever it is.
 */
#include "engine/libs/Script.h"

#include "engine/base/Text.h"
#include "engine/libs/ScriptState.h"

namespace engine {

namespace {

std::shared_ptr<ScriptState> current;

ScriptState& state() {
    if (!current) current = ScriptState::make();
    return *current;
}

}

Value Script::run(std::string_view code) { return state().run(code); }

void Script::define(std::string_view name, Function function) { state().define(name, std::move(function)); }

ScriptTable Script::table(std::string_view name) { return state().table(name); }

void Script::setTable(std::string_view name, const ScriptTable& table) { state().setTable(name, table); }

std::string Script::toText(const Value& value) {
    // Nothing and nil differ here: a script without a result gives "", one that returns nil gives
    // "nil".
    if (value.isNothing()) return "";
    if (value.is<ScriptNil>()) return "nil";
    if (value.is<ScriptTable>()) return "table";
    if (value.is<bool>()) return value.as<bool>() ? "true" : "false";
    return value.to<std::string>();
}

void Script::setClock(std::function<int64_t()> clock) { state().clock = std::move(clock); }

// The next call makes a new state, so functions, tables and a clock set before are gone.
void Script::reset() { current = nullptr; }

}
