// One environment of the interpreter, for Script and ScriptTable alone.
#pragma once

#include "engine/libs/Script.h"

struct lua_State;
struct lua_Debug;

namespace engine {

class ScriptState;

// A table that the interpreter keeps for us.
struct ScriptTable::Handle {
    Handle(std::weak_ptr<ScriptState> state, int reference) : state(std::move(state)), reference(reference) {}
    Handle(const Handle&) = delete;
    ~Handle();

    std::weak_ptr<ScriptState> state;
    int reference;
};

class ScriptState : public std::enable_shared_from_this<ScriptState> {
public:
    static std::shared_ptr<ScriptState> make();
    ScriptState(const ScriptState&) = delete;
    ~ScriptState();

    Value run(std::string_view code);
    void define(std::string_view name, Script::Function function);
    ScriptTable table(std::string_view name);
    void setTable(std::string_view name, const ScriptTable& table);

    Value get(int table, const Value& key);
    void set(int table, const Value& key, const Value& value);
    std::vector<Value> keys(int table);
    void forget(int reference);

    std::function<int64_t()> clock;

private:
    class StackGuard;
    struct Host;

    ScriptState();
    void open();
    static void* allocate(void* state, void* block, size_t oldSize, size_t newSize);
    static void countSteps(lua_State* lua, lua_Debug*);
    void pushParsed(std::string_view code);
    void push(const Value& value);
    Value at(int index);

    struct Hash : std::hash<std::string_view> {
        using is_transparent = void; // finds views without a copy
    };

    lua_State* lua_ = nullptr;
    std::unordered_map<std::string, int, Hash, std::equal_to<>> parsed_;
    std::unordered_set<std::string, Hash, std::equal_to<>> stopped_; // texts that aren't run again
    ScriptTable lasting_;                                            // globals that no script replaces
    size_t memory_ = 0;
    bool isMemoryLimited_ = false; // an error that nobody catches would end the program
    int depth_ = 0;                // of run() within functions of ours
    int steps_ = 0;                // of the present script, in hundreds
    double start_ = 0;             // with the first hundred
    bool wasStopped_ = false;
};

}
