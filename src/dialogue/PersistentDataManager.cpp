/*
 * Writes the variables of the story as a row of assignments and reads them back with a small
 * parser of its own instead of running the text as a script. assignmentOf() produces the form that
 * readAll() looks for, so the two must change together. quoted() and readQuoted() are likewise a
 * pair. Tables among the variables are not saved.
 */
#include "dialogue/PersistentDataManager.h"

#include "dialogue/DialogueLua.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr std::string_view start = "Variable[\"", middle = "\"]=";

// Escapes quotes and backslashes, so that a quote inside the text can't end it early. A line break
// becomes a backslash and an n, and carriage returns are dropped, so they don't come back on
// reading.
std::string quoted(const std::string& text) {
    std::string result = "\"";
    for (char c : text) {
        if (c == '\r') continue;
        if (c == '"' || c == '\\') result += '\\';
        result += c == '\n' ? "\\n" : std::string(1, c);
    }
    return result + '"';
}

// Texts are quoted, numbers are formatted here, and anything else is written as the script engine
// puts it.
std::string textOf(const Value& value) {
    if (auto* text = value.peek<std::string>()) return quoted(*text);
    if (!value.is<double>()) return Script::toText(value);
    double number = value.as<double>(), whole = std::nearbyint(number);
    // Numbers within a millionth of a whole one are written as whole, so 2.9999999 becomes 3 and
    // rounding errors don't pile up in the save.
    return std::abs(number - whole) < 0.000001 ? Text::toText(int64_t(whole)) : Text::toText(number, "F7");
}

std::string assignmentOf(const std::string& name, const Value& value) {
    return std::string(start) + name + std::string(middle) + textOf(value) + "; ";
}

// From the quote at `at`, which moves behind the text. Nothing when it has no end.
std::optional<std::string> readQuoted(std::string_view text, size_t& at) {
    std::string result;
    for (++at; at < text.size(); ++at) {
        if (text[at] == '"') {
            ++at;
            return result;
        }
        if (text[at] == '\\' && ++at < text.size())
            result += text[at] == 'n' ? '\n' : text[at];
        else if (at < text.size())
            result += text[at];
    }
    return {};
}

// Nothing when it is no value.
Value readPlain(const std::string& text) {
    if (text == "nil") return ScriptNil();
    if (text == "true" || text == "false") return text == "true";
    auto number = Text::parse<double>(text);
    return number ? Value(*number) : Value();
}

}

// The sorted map gives the same variables the same order in each save. If two keys turn into the
// same table index, the later one replaces the earlier.
std::map<std::string, std::string> PersistentDataManager::assignments() {
    std::map<std::string, std::string> all;
    ScriptTable variables = Script::table(DialogueLua::variableTable);
    for (auto& key : variables.keys()) {
        Value value = variables.get(key);
        if (value.isNothing() || value.is<ScriptTable>()) continue;
        std::string name = DialogueLua::stringToTableIndex(key.to<std::string>());
        all[name] = assignmentOf(name, value);
    }
    return all;
}

std::string PersistentDataManager::getSaveData() {
    std::string data;
    for (auto& [name, assignment] : assignments()) data += assignment;
    return data;
}

// Builds an assignment of nil in the saved form. The name goes in as given, without the
// stringToTableIndex that assignments() applies.
std::string PersistentDataManager::deletionOf(const std::string& variable) {
    return assignmentOf(variable, ScriptNil());
}

// Goes through the text from one assignment to the next and hands each name and value to found.
// Whatever stands between assignments is skipped.
template<class Found> static void readAll(const std::string& text, Found found) {
    size_t at = 0;
    while ((at = text.find(start, at)) != text.npos) {
        // For Variable["boots"]=3; the name is what lies between the two markers, boots, and the
        // value begins right behind the second one.
        size_t name = at + start.size(), end = text.find(middle, name);
        if (end == text.npos) return;
        at = end + middle.size();
        Value value;
        if (at < text.size() && text[at] == '"') {
            // A semicolon inside quotes belongs to the text, so quoted values are read up to their
            // closing quote. Without one, the rest of the text is used up and reading ends.
            if (auto content = readQuoted(text, at)) value = *content;
        } else {
            // Plain values reach to the next semicolon, or to the end of the text if the last one
            // lacks it.
            size_t stop = std::min(text.find(';', at), text.size());
            value = readPlain(Text::trim(std::string_view(text).substr(at, stop - at)));
            at = stop;
        }
        if (value) found(text.substr(name, end - name), value);
    }
}

void PersistentDataManager::applySaveData(const std::string& text) {
    // Variables are set in the order of the text, so for a repeated name the later assignment is
    // applied last.
    readAll(text,
            [](const std::string& name, const Value& value) { DialogueLua::setVariable(name, value, true); });
}

// Reads the whole text, so of several assignments to the variable the last decides, and if that
// one is an empty text the result is empty.
std::string PersistentDataManager::findAssignment(const std::string& text, const std::string& variable) {
    std::string assignment;
    readAll(text, [&](const std::string& name, const Value& value) {
        if (name != variable) return;
        std::string written = textOf(value);
        // Written anew from the value and not copied from the text, so equal values compare equal:
        // 3.0 comes back as 3.
        assignment = written == quoted("") ? "" : assignmentOf(name, value);
    });
    return assignment;
}

}
