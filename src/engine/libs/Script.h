// Runs the story's conditions and scripts, which are written in Lua. There is one environment for the
// program.
//
//   Value sum = Script::run("gold = 5; return gold + 2");
//
// Values are bool, 64-bit integer, double, text, ScriptTable and ScriptNil; a script that returns nothing
// gives nothing. Whole numbers go in as integers. Errors throw ScriptError. Parsed texts are kept, so that a
// condition may be asked every frame. A script reaches no files and no programs, its chance is the game's,
// and one that runs too long or wants more than 32 MB is stopped with an error. Until the next reset() that text isn't
// run again: it fails at once. There are no patterns and no metatables.
#pragma once

#include "engine/libs/ScriptArgs.h"
#include "engine/libs/ScriptTable.h"

namespace engine {

class Script {
public:
    using Function = std::function<Value(const ScriptArgs&)>;

    static Value run(std::string_view code);

    // Gives scripts a function; "iso.distance" goes into the table `iso`. What it throws becomes an error of
    // the script. An empty function takes the name away.
    static void define(std::string_view name, Function function);
    // A global table; absent when there is none.
    static ScriptTable table(std::string_view name);
    // Scripts change what is in this table, but can't put anything else in its place.
    static void setTable(std::string_view name, const ScriptTable& table);

    // As scripts see it, but whole numbers without a fraction. No value gives an empty text.
    static std::string toText(const Value& value);

    // What os.time and os.date read: seconds since 1970 by the player's clock.
    static void setClock(std::function<int64_t()> clock);

    // For the engine: a fresh environment with the machine's clock.
    static void reset();
};

}
