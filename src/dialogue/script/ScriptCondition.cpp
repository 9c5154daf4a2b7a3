/*
 * Turns a condition of a script into Lua, word by word from left to right: any number of "not",
 * one question, then either the end or "and" or "or" and the next question. Quests and variables
 * asked for go to the notes on the way. The first thing that doesn't fit gives an error and an
 * empty text.
 */
#include "dialogue/script/ScriptCondition.h"

#include "dialogue/LastLevel.h"
#include "engine/base/Text.h"

namespace game {

namespace {

using Words = std::vector<std::string>;

bool isNumber(const std::string& word) { return Text::parse<double>(word).has_value(); }

std::string variable(const std::string& name) { return "Variable[\"" + name + "\"]"; }

// Lua can't order nil against a number, so for > and < an unset variable counts as 0. With = a
// number is compared as a number and anything else as text: boots = 3 becomes
// tonumber(Variable["boots"]) == 3.
std::string compare(const std::string& name, const std::string& sign, const std::string& value) {
    if (sign != "=") return "(tonumber(" + variable(name) + ") or 0) " + sign + " " + value;
    if (isNumber(value)) return "tonumber(" + variable(name) + ") == " + value;
    return "tostring(" + variable(name) + ") == \"" + value + "\"";
}

bool isName(const std::string& word) {
    return !word.empty() && std::ranges::all_of(word, [](char c) {
        return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
    });
}

}

// A quest that is built may already have given way to the next one.
std::string ScriptCondition::questIsDone(const std::string& quest) {
    // A quest without a record or a state looks up "" in the table, finds nothing and so isn't
    // done.
    return "({FinalState = 1, ReadyToBeAbandoned = 1, Abandoned = 1})[(Item[\"" + quest +
           "\"] or {}).State or \"\"] ~= nil";
}

std::string ScriptCondition::toLua(const std::string& text, int row, ScriptNotes& notes) {
    using Kind = ScriptNotes::Kind;
    Words words;
    for (auto& word : Text::split(text, " "))
        if (!word.empty()) words.push_back(word);
    std::string lua;
    auto refuse = [&] {
        notes.error(row,
                    "can't ask for \"" + text +
                        "\": wanted something like doll = bought, boots > 3, doll is unknown, some_quest is "
                        "done or level won, joined by and, or, not");
        return std::string();
    };
    size_t at = 0;
    while (true) {
        while (at < words.size() && words[at] == "not") {
            lua += "not ";
            ++at;
        }
        // This question has two words and must be tried before those of three, which would take
        // "level won and" for one and refuse it.
        if (at + 2 <= words.size() && words[at] == "level" &&
            (words[at + 1] == LastLevel::won || words[at + 1] == LastLevel::lost)) {
            lua += "(" + compare(LastLevel::variable, "=", words[at + 1]) + ")";
            at += 2;
        } else if (at + 3 <= words.size() && isName(words[at])) {
            const std::string &name = words[at], &sign = words[at + 1], &value = words[at + 2];
            if (sign == "is" && value == "done") {
                notes.mention(Kind::Quest, name, row);
                lua += "(" + questIsDone(name) + ")";
            } else if (sign == "is" && value == "unknown") {
                notes.mention(Kind::Asked, name, row);
                lua += "((" + variable(name) + " or \"\") == \"\")";
            } else if (isName(value) && (sign == "=" || ((sign == ">" || sign == "<") && isNumber(value)))) {
                notes.mention(Kind::Asked, name, row);
                // The brackets are needed after "not", which in Lua binds closer than a
                // comparison.
                lua += "(" + compare(name, sign, value) + ")";
            } else {
                return refuse();
            }
            at += 3;
        } else {
            return refuse();
        }
        // After a last "and" or "or" the loop comes round with no words left and refuses, as it
        // does for an empty condition.
        if (at == words.size()) return lua;
        if (words[at] != "and" && words[at] != "or") return refuse();
        lua += " " + words[at++] + " ";
    }
}

}
