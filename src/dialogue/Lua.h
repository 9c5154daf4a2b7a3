// Runs the story's conditions and scripts, in the one environment that all of them share.
//
//   Lua::isTrue("Variable[\"doll\"] == \"bought\"")
//   Lua::run("return Variable.boots").asInt()
//
// A faulty text gives no value; the log tells the first time.
#pragma once

#include "core/game.h"
#include "engine/libs/Script.h"

namespace game {

class Lua {
public:
    class Result {
    public:
        Result() = default;
        explicit Result(Value value) : value_(std::move(value)) {}

        bool hasReturnValue() const { return !value_.isNothing(); }
        bool isNil() const { return value_.isNothing() || value_.is<ScriptNil>(); }
        bool isTable() const { return value_.is<ScriptTable>(); }
        ScriptTable asTable() const { return isTable() ? value_.as<ScriptTable>() : ScriptTable(); }
        // What is missing or no such thing is empty, false or 0.
        std::string asString() const { return isNil() ? "" : Script::toText(value_); }
        bool asBool() const; // also the text "true"
        int asInt() const;
        float asFloat() const;

        const Value& value() const { return value_; }

    private:
        Value value_;
    };

    static Result run(const std::string& code);
    static bool isTrue(const std::string& condition); // an empty one is
    static inline bool wasInvoked = false;            // values may have changed

    static void registerFunction(const std::string& name, Script::Function function) {
        Script::define(name, std::move(function));
    }
    static void unregisterFunction(const std::string& name) { Script::define(name, {}); }
};

}
