/*
 * Checks how the engine and its Lua scripts exchange values, tables and functions, and which
 * limits hold for scripts. Everything goes through static functions of Script that share one Lua
 * state, so what a test leaves there is cleared by the fixture's destructor. Most tests run a
 * short piece of Lua and compare its result as text, or the message of the ScriptError it ends
 * with.
 */
#include "engine/libs/Script.h"

#include "engine/libs/ScriptError.h"

#include <gtest/gtest.h>

namespace engine {

struct ScriptTest : testing::Test {
    // Runs after failed tests too, so globals, defined functions and tables don't reach the next
    // one.
    ~ScriptTest() { Script::reset(); }

    std::string text(std::string_view code) { return Script::toText(Script::run(code)); }
    // Gives "none" when the script ends well. Where the wording doesn't matter, tests only ask for
    // something other than "none".
    std::string errorOf(std::string_view code) {
        try {
            Script::run(code);
        } catch (const ScriptError& e) {
            return e.what();
        }
        return "none";
    }
};

TEST_F(ScriptTest, givesValuesOfEachKind) {
    EXPECT_EQ(Script::run("return 1 + 2").as<int>(), 3);
    EXPECT_EQ(Script::run("return 1 / 2").as<double>(), 0.5);
    // Lua reads \0 as a zero byte. The expected text needs its length of 3, or it would end after
    // the a.
    EXPECT_EQ(Script::run("return 'a\\0b'").as<std::string>(), std::string("a\0b", 3));
    EXPECT_TRUE(Script::run("return 2 > 1").as<bool>());
    // A returned nil is a ScriptNil, while a script that returns no value, as in the next line,
    // gives nothing at all.
    EXPECT_TRUE(Script::run("return unknown").is<ScriptNil>());
    EXPECT_TRUE(Script::run("x = 1").isNothing());
    // In Lua 10 / 2 is the float 5.0, which tostring() would write as "5.0"; toText() leaves out
    // the empty fraction.
    std::pair<const char*, const char*> texts[] = {{"return 10 / 2", "5"},  {"return 2.5", "2.5"},
                                                   {"return true", "true"}, {"return nil", "nil"},
                                                   {"return {}", "table"},  {"", ""}};
    for (auto [code, expected] : texts) EXPECT_EQ(text(code), expected) << code;
}

TEST_F(ScriptTest, tablesAreSharedWithScripts) {
    // A table that isn't there gives a handle that counts as false: reading from it finds nothing,
    // writing to it throws.
    EXPECT_FALSE(Script::table("Variable"));
    EXPECT_TRUE(Script::table("Variable").get("Gold").isNothing());
    EXPECT_THROW(Script::table("Variable").set("Gold", 1), ScriptError);

    Script::run("Variable = {Gold = 1, [7] = 'seven', [2] = 'two', Bread = {}}");
    ScriptTable variables = Script::table("Variable");
    variables.set("Gold", 5.0); // a whole number goes in as an integer
    // Storing nothing removes the entry, as nil does in Lua, so Bread is missing from the keys
    // below.
    variables.set("Bread", {});
    variables.set("Actor", Script::run("return {Name = 'Ann'}"));
    // The parts are 5, Ann and nil. Had 5.0 stayed a float, the text would begin with "5.0".
    EXPECT_EQ(text("return Variable.Gold .. Variable.Actor.Name .. tostring(Variable.Bread)"), "5Annnil");
    EXPECT_TRUE(variables.get("Bread").is<ScriptNil>());
    EXPECT_EQ(variables.get("Actor").as<ScriptTable>().get("Name").as<std::string>(), "Ann");

    std::string keys;
    for (const Value& key : variables.keys()) keys += Script::toText(key) + " ";
    // Numbers come first in rising order, then texts by the alphabet. Lua itself promises no order
    // for the keys of a table.
    EXPECT_EQ(keys, "2 7 Actor Gold ");
    // Lua takes neither nil nor NaN as a key, and its refusal has to arrive as an exception in
    // C++.
    EXPECT_THROW(variables.set({}, 1), ScriptError);
    EXPECT_THROW(variables.set(std::nan(""), 1), ScriptError);

    // The handle outlives the state it came from and must then find nothing, rather than reach
    // into what is gone.
    Script::reset();
    EXPECT_TRUE(variables.get("Gold").isNothing());
}

TEST_F(ScriptTest, nothingTakesThePlaceOfATableOfTheGame) {
    // A global that a script made earlier under this name has to give way to the game's table.
    Script::run("Variable = 'from before'");
    Script::setTable("Variable", Script::run("return {boots = 1}").as<ScriptTable>());
    // Goes at the name directly, through _G and _ENV, past the metatables with rawset, and through
    // changes to the metatables themselves.
    for (const char* code : {"Variable = {}", "_G.Variable = nil", "_ENV['Variable'] = 1",
                             "rawset(_G, 'Variable', {})", "setmetatable(Variable, {__index = {}})",
                             "getmetatable(_G).__index = {}", "getmetatable('').__index = {}"})
        EXPECT_NE(errorOf(code), "none") << code;
    // Only the name is guarded: entries of the table can still change, here boots from 1 to 2, and
    // scripts may have globals of their own.
    EXPECT_EQ(text("Variable.boots = Variable.boots + 1 own = 3 own = own + 1 return own"), "4");
    EXPECT_EQ(Script::table("Variable").get("boots").as<int>(), 2);
    Script::setTable("Variable", Script::run("return {}").as<ScriptTable>());
    EXPECT_EQ(text("return Variable.boots"), "nil");
}

TEST_F(ScriptTest, callsOurFunctions) {
    Script::define("iso.describe", [](const ScriptArgs& args) {
        std::string result = std::to_string(args.count());
        // Goes one place past the last argument on purpose. With 7 arguments, index 7 must give
        // "no value" and an empty text instead of failing.
        for (int i = 0; i <= args.count(); ++i) result += " " + args.type(i) + ":" + Script::toText(args[i]);
        return Value(result);
    });
    EXPECT_EQ(text("return iso.describe('a', 2, 2.5, nil, true, {}, print)"),
              "7 string:a number:2 number:2.5 nil:nil boolean:true table:table function: no value:");

    // An exception from C++ turns into a Lua error, which pcall can catch; uncaught, it comes out
    // of Script::run() with its text unchanged.
    Script::define("fail", [](const ScriptArgs&) -> Value { throw std::runtime_error("no such island"); });
    EXPECT_EQ(errorOf("fail()"), "no such island");
    EXPECT_EQ(text("return (pcall(fail))"), "false");
    // A function called by a script may run a script itself. The inner one gives 4, and the outer
    // one goes on to add 1.
    Script::define("again", [](const ScriptArgs& args) { return Script::run(args[0].as<std::string>()); });
    EXPECT_EQ(text("return again('return 4') + 1"), "5");
    EXPECT_NE(errorOf("again('oops(')"), "none");
    // An empty function takes the name away again.
    Script::define("fail", {});
    EXPECT_EQ(text("return fail"), "nil");
}

TEST_F(ScriptTest, tellsWhatWentWrong) {
    EXPECT_EQ(errorOf("return 1 +"), "[string \"return 1 +\"]:1: unexpected symbol near <eof>");
    EXPECT_EQ(errorOf("return a.b"), "[string \"return a.b\"]:1: attempt to index a nil value (global 'a')");
    // Lua can throw any value, and a table offers no message, so a fixed one takes its place.
    EXPECT_EQ(errorOf("error({})"), "an error without a text");
    EXPECT_EQ(text("return 1"), "1"); // goes on working
}

TEST_F(ScriptTest, stopsEndlessScripts) {
    // The second script catches the error that stops its inner loop and starts over, so one error
    // that pcall can swallow is not enough.
    for (const char* code :
         {"while true do end", "while true do pcall(function() while true do end end) end"}) {
        EXPECT_NE(errorOf(code).find("runs too long"), std::string::npos);
    }
    // A long but finite loop of a million rounds has to stay within the limit.
    EXPECT_EQ(text("local n = 0; for i = 1, 1000000 do n = n + 1 end return n"), "1000000");
}

// No function of the libraries may hang or fill the memory either; and what was stopped fails at once when it is asked again.
TEST_F(ScriptTest, neverFreezesTheGame) {
    // Much of this is work inside a single library call or instruction, where counting Lua's
    // instructions doesn't help: huge repeats, a pattern that tries some 2^30 ways, a comparison
    // of long equal strings. Entries at powers of two make a table look like a gigantic list,
    // which insert would have to shift. A finalizer runs with Lua's hooks switched off, so an
    // endless one couldn't be stopped by them.
    const char* scripts[] = {
        "return ('x'):rep(1 << 30)",
        "return (''):rep(1 << 60)",
        "return ('a'):rep(30):find(('a?'):rep(30) .. ('a'):rep(30))",
        "local t = 'x' while true do t = t .. t end",
        "local t = {} while true do t[#t + 1] = {} end",
        "local a, b = ('x'):rep(400000), ('x'):rep(400000) while true do a = a .. '!' b = b .. '!' c = a == "
        "b end",
        "local t = {} for i = 0, 62 do t[1 << i] = 1 end table.insert(t, 1, 1) while true do end",
        "table.move({}, 1, 1 << 60, 2)",
        "setmetatable({}, {__gc = function() while true do end end})",
    };
    for (const char* code : scripts) {
        // Counts processor time, so a busy machine doesn't make the test fail.
        std::clock_t start = std::clock();
        EXPECT_NE(errorOf(code), "none") << code;
        EXPECT_LT(std::clock() - start, 3 * CLOCKS_PER_SEC) << code;
    }
    std::clock_t start = std::clock();
    // A thousand runs have to fit in the three seconds. The remark in the script gives it a text
    // of its own, apart from the loops stopped before.
    for (int i = 0; i < 1000; ++i) EXPECT_NE(errorOf("while true do end -- again"), "none");
    EXPECT_LT(std::clock() - start, 3 * CLOCKS_PER_SEC);
    EXPECT_EQ(text("return #('ab'):rep(3, '-')"), "8") << "others go on working";
}

TEST_F(ScriptTest, changesListsInOrder) {
    // The list goes from 3 1 2 to 3 1 2 9, then 7 3 1 2 9, then 7 1 2 9, and sorted 1 2 7 9. After
    // that text come the removed 9, the 3 entries left, and nil from the empty list.
    EXPECT_EQ(
        text("local t = {3, 1, 2} table.insert(t, 9) table.insert(t, 1, 7) table.remove(t, 2) table.sort(t) "
             "return table.concat(t, ' ') .. table.remove(t) .. #t .. tostring(table.remove({}))"),
        "1 2 7 993nil");
}

TEST_F(ScriptTest, reachesNothingOutside) {
    for (const char* name : {"io", "require", "package", "debug", "dofile", "loadfile", "load", "os.execute",
                             "os.remove", "os.getenv", "os.exit", "string.dump"}) {
        EXPECT_EQ(text("return " + std::string(name)), "nil") << name;
    }
    // Lua doesn't verify precompiled code, and a malformed piece could crash the whole program.
    EXPECT_NE(errorOf("\x1bLua"), "none"); // precompiled code
}

TEST_F(ScriptTest, goesByTheGivenClock) {
    Script::setClock([] { return 1'700'000'000; }); // 14 November 2023, 22:13:20
    EXPECT_EQ(text("return os.time()"), "1700000000");
    EXPECT_EQ(text("return os.date('%Y-%m-%d %H:%M:%S')"), "2023-11-14 22:13:20");
    // The hour is 22 without the exclamation mark as well, so local time is UTC for scripts,
    // wherever the test runs. The 00 is the hour at time 0.
    EXPECT_EQ(text("return os.date('*t').hour .. os.date('!%H', 0)"), "2200");
    EXPECT_EQ(text("return os.time{year = 2023, month = 11, day = 14, hour = 22, min = 13, sec = 20}"),
              "1700000000");
}

TEST_F(ScriptTest, keepsParsedTextsWithinBounds) {
    // Whichever parsed texts are kept or dropped on the way, each script must give its own number
    // and not that of another.
    for (int i = 0; i < 12000; ++i) EXPECT_EQ(Script::run("return " + std::to_string(i)).as<int>(), i);
}

}
