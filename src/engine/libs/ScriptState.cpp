/*
 * Runs Lua texts in one interpreter with limits on steps, time and memory, and carries values
 * between Lua and Value. open() comes first: it loads the libraries, puts functions of ours over
 * some of theirs and then runs `restrictions`. run() gets a parsed text from pushParsed(), sets
 * the limits and calls it; meanwhile allocate() counts memory, countSteps() counts steps, and Host
 * leads calls to our functions. push() and at() convert the values. Tables stay in Lua, and the
 * outside knows them by a reference in its registry.
 */
#include "engine/libs/ScriptState.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/libs/ScriptError.h"

#include <lua.hpp>

namespace engine {

namespace {

constexpr int stepsAtOnce = 100, mostSteps = 10'000'000; // a tenth of a second or so
constexpr double mostSeconds = 0.25; // of steps that are long ones, such as comparing texts
constexpr size_t mostMemory = 32 << 20;

// Of this thread, without what the machine does meanwhile.
double workSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}
constexpr size_t mostParsedTexts = 5000;

// Without the libraries for files, packages and debugging. Coroutines are left out too: each would
// have its own stack, while push() and at() work on the one of `lua_`.
constexpr luaL_Reg libraries[] = {
    {LUA_GNAME, luaopen_base},       {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},
    {LUA_MATHLIBNAME, luaopen_math}, {LUA_UTF8LIBNAME, luaopen_utf8}, {LUA_OSLIBNAME, luaopen_os},
};

Value randomNumber(const ScriptArgs& args) {
    if (args.count() == 0) return Random::shared().value();
    // A single argument is the upper end: random(6) asks for range(1, 7), random(3, 8) for
    // range(3, 9).
    int first = args.count() > 1 ? args[0].to<int>() : 1, last = args[args.count() > 1 ? 1 : 0].to<int>();
    if (last < first) throw ScriptError("the interval is empty");
    return Random::shared().range(first, last + 1);
}

// Missing parts get defaults, with noon as the hour. Year 2024, month 3 becomes tm_year 124,
// tm_mon 2, day 1, 12:00. timegm() reads it without a time zone, which fits the "!" that
// `restrictions` puts before date formats.
int64_t timeOf(const ScriptTable& date) {
    auto part = [&](const char* name, int otherwise) {
        Value value = date.get(name);
        return value.is<ScriptNil>() ? otherwise : value.to<int>();
    };
    std::tm tm{};
    tm.tm_year = part("year", 1970) - 1900;
    tm.tm_mon = part("month", 1) - 1;
    tm.tm_mday = part("day", 1);
    tm.tm_hour = part("hour", 12);
    tm.tm_min = part("min", 0);
    tm.tm_sec = part("sec", 0);
    return timegm(&tm);
}

// The clock is the player's already, so the machine's time zone must not count. Steps are counted in scripts only, so no
// function of the libraries may take long by itself: patterns, finalizers, and loops over places that no table has.
constexpr const char* restrictions = R"(
    local date, time, difftime = os.date, os.time, os.difftime
    local rawset, setmetatable = rawset, setmetatable
    os = {
        time = time,
        difftime = difftime,
        date = function(format, at)
            format = format or "%c"
            return date(format:sub(1, 1) == "!" and format or "!" .. format, at or time())
        end,
    }
    dofile, loadfile, load, collectgarbage, string.dump = nil
    string.find, string.match, string.gmatch, string.gsub, table.move = nil

    local rep, sort = string.rep, table.sort
    string.rep = function(text, times, separator)
        if times * (#text + #(separator or "") + 1) > 1000000 then error("the text grows too long") end
        return rep(text, times, separator)
    end
    table.sort = function(list, isLess)
        return sort(list, isLess or function(a, b) return a < b end)
    end
    table.insert = function(list, place, ...)
        local last = #list + 1
        if select("#", ...) == 0 then
            list[last] = place
            return
        end
        if place < 1 or place > last then error("position out of bounds") end
        for i = last, place + 1, -1 do list[i] = list[i - 1] end
        list[place] = (...)
    end
    table.remove = function(list, place)
        local last = #list
        place = place or last
        if last + 1 ~= place and (place < 1 or place > last + 1) and last > 0 then
            error("position out of bounds")
        end
        local removed = list[place]
        for i = place, last do list[i] = list[i + 1] end
        return removed
    end

    local lasting = {}
    local function setGlobal(globals, name, value)
        if lasting[name] ~= nil then error(name .. " can't be replaced") end
        rawset(globals, name, value)
    end
    getmetatable("").__metatable = false
    _G.rawset, _G.setmetatable = nil
    setmetatable(_G, {__index = lasting, __newindex = setGlobal, __metatable = false})
    return lasting
)";

}

// Puts the interpreter's stack back to where it was.
class ScriptState::StackGuard {
public:
    explicit StackGuard(lua_State* lua) : lua_(lua), top_(lua_gettop(lua)) {
        // Lua doesn't make room on its stack by itself when C++ pushes, so the methods that hold a
        // guard get 20 places.
        luaL_checkstack(lua, 20, nullptr);
    }
    ~StackGuard() { lua_settop(lua_, top_); }

private:
    lua_State* lua_;
    int top_;
};

// Calls a function of ours for a script. Errors of the interpreter jump over C++ objects without ending them,
// so call() catches everything and only enter(), which has none, raises them.
struct ScriptState::Host {
    ScriptState* state;
    Script::Function function;

    static int enter(lua_State* lua) {
        if (!call(lua)) return lua_error(lua);
        return 1;
    }
    static bool call(lua_State* lua) {
        auto& host = *static_cast<Host*>(lua_touserdata(lua, lua_upvalueindex(1)));
        // With the limit on, a push in here could raise a memory error, which would jump over
        // `args` and the result without ending them. The memory is still counted meanwhile.
        bool wasLimited = std::exchange(host.state->isMemoryLimited_, false);
        bool isDone = callUnlimited(lua, host);
        host.state->isMemoryLimited_ = wasLimited;
        return isDone;
    }
    static bool callUnlimited(lua_State* lua, Host& host) {
        try {
            ScriptArgs args;
            for (int i = 1; i <= lua_gettop(lua); ++i) args.add(host.state->at(i), luaL_typename(lua, i));
            host.state->push(host.function(args));
            return true;
        } catch (const std::exception& e) {
            lua_pushstring(lua, e.what());
        }
        return false;
    }
    static int free(lua_State* lua) {
        // Lua releases the block itself, so only the destructor is called.
        static_cast<Host*>(lua_touserdata(lua, 1))->~Host();
        return 0;
    }
};

std::shared_ptr<ScriptState> ScriptState::make() {
    std::shared_ptr<ScriptState> state(new ScriptState);
    // Not in the constructor, because at() needs weak_from_this() for the table that
    // `restrictions` returns, and that works only once a shared_ptr owns the state.
    state->open();
    return state;
}

ScriptState::ScriptState() { lua_ = lua_newstate(allocate, this); }

// Closing collects the Hosts and calls allocate() for every block, so it has to happen while the
// members are still there.
ScriptState::~ScriptState() { lua_close(lua_); }

void* ScriptState::allocate(void* self, void* block, size_t oldSize, size_t newSize) {
    auto& state = *static_cast<ScriptState*>(self);
    if (!block) oldSize = 0; // then it tells what the block is for
    // Only growth can be refused. With 33,554,000 bytes in use, growing a block from 100 to 600
    // would make 33,554,500, above the 33,554,432 allowed. On null Lua collects garbage, tries
    // again and then raises LUA_ERRMEM.
    if (newSize > oldSize && state.isMemoryLimited_ && state.memory_ + newSize - oldSize > mostMemory)
        return nullptr;
    void* moved = newSize ? std::realloc(block, newSize) : nullptr;
    if (!newSize) std::free(block);
    // A failed realloc leaves the old block as it was, so the count stays, too. For a shrinking
    // block the unsigned difference wraps around and the sum still comes out right.
    if (moved || !newSize) state.memory_ += newSize - oldSize;
    return moved;
}

void ScriptState::countSteps(lua_State* lua, lua_Debug*) {
    void* self = nullptr;
    // A hook is given no pointer of ours, but the allocator was registered with one.
    lua_getallocf(lua, &self);
    auto& state = *static_cast<ScriptState*>(self);
    // The time starts with the first call, after 100 steps. The limit of 10,000,000 steps is
    // reached at call 100,000.
    if (state.steps_ == 0) state.start_ = workSeconds();
    state.steps_ += stepsAtOnce;
    if (state.steps_ < mostSteps && workSeconds() - state.start_ < mostSeconds) return;
    // From now on each step fails, or a script could catch the error and go on.
    state.wasStopped_ = true;
    // When the time ran out, the steps may still be few. This keeps the next calls above the
    // limit, and the hook now comes after every single step, until an outermost run() sets it
    // anew.
    state.steps_ = mostSteps;
    lua_sethook(lua, countSteps, LUA_MASKCOUNT, 1);
    luaL_error(lua, "the script runs too long");
}

// The order matters: define() replaces entries of the libraries, so they must be loaded, and
// `restrictions` keeps the os.time that it finds, so ours must be there already.
void ScriptState::open() {
    clock = [] { return static_cast<int64_t>(std::time(nullptr)); };
    for (auto [name, library] : libraries) {
        luaL_requiref(lua_, name, library, 1);
        lua_pop(lua_, 1);
    }
    define("os.time", [this](const ScriptArgs& args) {
        // Reads `clock` at each call, so a clock that is set later counts as well.
        return args[0].is<ScriptTable>() ? timeOf(args[0].as<ScriptTable>()) : clock();
    });
    define("math.random", randomNumber);
    define("math.randomseed", [](const ScriptArgs&) { return Value(); });
    define("print", [](const ScriptArgs& args) {
        std::vector<std::string> texts;
        for (int i = 0; i < args.count(); ++i) texts.push_back(Script::toText(args[i]));
        Log::info(Text::join(texts, "\t"));
        return Value();
    });
    // This table stands behind the globals: scripts find its entries by name, but setGlobal()
    // refuses to assign to them. setTable() fills it.
    lasting_ = run(restrictions).as<ScriptTable>();
}

Value ScriptState::run(std::string_view code) {
    StackGuard guard(lua_);
    if (stopped_.contains(code)) throw ScriptError("the script was stopped before");
    pushParsed(code);
    // A function of ours may run another script. That one shares the steps and the time of the
    // outermost, so nesting gains nothing. A text that can't be parsed has thrown before the depth
    // changes.
    if (depth_++ == 0) {
        steps_ = 0;
        wasStopped_ = false;
        lua_sethook(lua_, countSteps, LUA_MASKCOUNT, stepsAtOnce);
    }
    // The height below the function. If that is 0, "return 7, 8" leaves 7 at place 1 and 8 at
    // place 2, and at(1) gives the 7; further results are dropped.
    int before = lua_gettop(lua_) - 1;
    // Only within lua_pcall(): elsewhere a refused allocation has no protected call to end in, and
    // Lua would abort the program.
    bool wasLimited = std::exchange(isMemoryLimited_, true);
    int result = lua_pcall(lua_, 0, LUA_MULTRET, 0);
    isMemoryLimited_ = wasLimited;
    --depth_;
    // `wasStopped_` lasts until the next outermost run, so when an inner script is stopped, the
    // texts around it are barred with it.
    if (wasStopped_ || result == LUA_ERRMEM) stopped_.emplace(code);
    if (result != LUA_OK) {
        const char* text = lua_tostring(lua_, -1);
        throw ScriptError(text ? text : "an error without a text");
    }
    return lua_gettop(lua_) > before ? at(before + 1) : Value();
}

void ScriptState::pushParsed(std::string_view code) {
    if (auto known = parsed_.find(code); known != parsed_.end()) {
        lua_rawgeti(lua_, LUA_REGISTRYINDEX, known->second);
        return;
    }
    std::string text(code);
    // "t" admits source text only, no precompiled code. The text is also its own name, which error
    // messages quote.
    if (luaL_loadbufferx(lua_, text.data(), text.size(), text.c_str(), "t") != LUA_OK) {
        throw ScriptError(lua_tostring(lua_, -1));
    }
    // Drops all at once. Functions that are running stay alive, as they are still on the stack.
    if (parsed_.size() >= mostParsedTexts) {
        for (auto& [old, reference] : parsed_) forget(reference);
        parsed_.clear();
    }
    // luaL_ref() takes the copy off; the function itself stays for run().
    lua_pushvalue(lua_, -1);
    parsed_.emplace(std::move(text), luaL_ref(lua_, LUA_REGISTRYINDEX));
}

// For "iso.distance" the loop goes into `iso`, making it if needed, and the name is set there. The
// raw set goes past setGlobal().
void ScriptState::define(std::string_view name, Script::Function function) {
    StackGuard guard(lua_);
    std::vector<std::string> path = Text::split(name, ".");
    lua_pushglobaltable(lua_);
    for (size_t i = 0; i + 1 < path.size(); ++i) luaL_getsubtable(lua_, -1, path[i].c_str());
    lua_pushstring(lua_, path.back().c_str());
    if (function) {
        new (lua_newuserdatauv(lua_, sizeof(Host), 0)) Host{this, std::move(function)};
        // True only the first time; later the same metatable is found again. It is attached after
        // the Host is built, so that free() can't meet an unfinished one.
        if (luaL_newmetatable(lua_, "host")) {
            lua_pushcfunction(lua_, Host::free);
            lua_setfield(lua_, -2, "__gc");
        }
        lua_setmetatable(lua_, -2);
        // The closure holds the Host as its first upvalue, which keeps it from being collected as
        // long as scripts can call the function.
        lua_pushcclosure(lua_, Host::enter, 1);
    } else {
        lua_pushnil(lua_);
    }
    lua_rawset(lua_, -3);
}

ScriptTable ScriptState::table(std::string_view name) {
    StackGuard guard(lua_);
    lua_pushglobaltable(lua_);
    push(name);
    lua_gettable(lua_, -2); // among the lasting ones, too
    Value value = at(-1);
    return value.is<ScriptTable>() ? value.as<ScriptTable>() : ScriptTable();
}

void ScriptState::setTable(std::string_view name, const ScriptTable& table) {
    StackGuard guard(lua_);
    lua_pushglobaltable(lua_);
    push(name);
    lua_pushnil(lua_);
    // A global of the same name would hide the lasting one, since Lua looks there only for names
    // that are missing.
    lua_rawset(lua_, -3); // what a script has put there before
    lasting_.set(name, table);
}

// `table` is a reference in the registry. The raw access calls no metamethods, and a missing key
// gives ScriptNil.
Value ScriptState::get(int table, const Value& key) {
    StackGuard guard(lua_);
    lua_rawgeti(lua_, LUA_REGISTRYINDEX, table);
    push(key);
    lua_rawget(lua_, -2);
    return at(-1);
}

void ScriptState::set(int table, const Value& key, const Value& value) {
    StackGuard guard(lua_);
    lua_rawgeti(lua_, LUA_REGISTRYINDEX, table);
    push(key);
    bool isNumber = lua_rawequal(lua_, -1, -1); // only "not a number" differs from itself
    // lua_rawset() would raise a Lua error for these keys, perhaps with no protected call around
    // it. A value of nil is allowed and removes the entry.
    if (lua_isnil(lua_, -1) || !isNumber) throw ScriptError("this can't be a key of a table");
    push(value);
    lua_rawset(lua_, -3);
}

// Lua's own order is arbitrary, so the keys are sorted, numbers before texts: "b", 10, "a", 2 come
// out as 2, 10, "a", "b". Keys of other types are left out.
std::vector<Value> ScriptState::keys(int table) {
    StackGuard guard(lua_);
    std::vector<Value> keys;
    lua_rawgeti(lua_, LUA_REGISTRYINDEX, table);
    // Popping the value leaves the key, from which lua_next() goes on.
    for (lua_pushnil(lua_); lua_next(lua_, -2); lua_pop(lua_, 1)) {
        int type = lua_type(lua_, -2);
        if (type == LUA_TNUMBER || type == LUA_TSTRING) keys.push_back(at(-2));
    }
    std::sort(keys.begin(), keys.end(), [](const Value& a, const Value& b) {
        auto *textA = a.peek<std::string>(), *textB = b.peek<std::string>();
        if (textA && textB) return *textA < *textB;
        if (textA || textB) return !textA;
        return a.to<double>() < b.to<double>();
    });
    return keys;
}

void ScriptState::forget(int reference) { luaL_unref(lua_, LUA_REGISTRYINDEX, reference); }

void ScriptState::push(const Value& value) {
    if (value.isNothing() || value.is<ScriptNil>()) return lua_pushnil(lua_);
    if (value.is<bool>()) return lua_pushboolean(lua_, value.as<bool>());
    if (value.is<int64_t>()) return lua_pushinteger(lua_, value.as<int64_t>());
    if (value.is<double>()) {
        double number = value.as<double>();
        // Below 2^53 a double holds each whole number exactly, so 7.0 goes in as the integer 7,
        // while 7.5, infinity and "not a number" stay as they are.
        bool isWhole = std::abs(number) < 0x1p53 && number == std::trunc(number);
        return isWhole ? lua_pushinteger(lua_, static_cast<int64_t>(number)) : lua_pushnumber(lua_, number);
    }
    if (auto* text = value.peek<std::string>()) {
        lua_pushlstring(lua_, text->data(), text->size());
        return;
    }
    if (value.is<ScriptTable>()) {
        auto& handle = value.peek<ScriptTable>()->handle_;
        if (!handle) return lua_pushnil(lua_);
        // A reference means something only in its own registry. A table from before a reset()
        // therefore ends in the error below.
        if (handle->state.lock().get() == this) {
            lua_rawgeti(lua_, LUA_REGISTRYINDEX, handle->reference);
            return;
        }
    }
    throw ScriptError("scripts know no such value");
}

Value ScriptState::at(int index) {
    switch (lua_type(lua_, index)) {
    case LUA_TNIL:
        return ScriptNil();
    case LUA_TBOOLEAN:
        return lua_toboolean(lua_, index) != 0;
    case LUA_TNUMBER:
        if (lua_isinteger(lua_, index)) return static_cast<int64_t>(lua_tointeger(lua_, index));
        return lua_tonumber(lua_, index);
    case LUA_TSTRING: {
        size_t size = 0;
        const char* text = lua_tolstring(lua_, index, &size);
        return std::string(text, size);
    }
    case LUA_TTABLE:
        // luaL_ref() takes the copy off, so the stack is unchanged. The reference keeps the table
        // alive even when no script holds it.
        lua_pushvalue(lua_, index);
        return ScriptTable(
            std::make_shared<ScriptTable::Handle>(weak_from_this(), luaL_ref(lua_, LUA_REGISTRYINDEX)));
    // Functions and the like can't be carried over. They give nothing, which differs from nil; a
    // function of ours can still tell them by ScriptArgs::type().
    default:
        return {};
    }
}

}
