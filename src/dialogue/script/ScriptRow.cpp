/*
 * Makes a tree of rows from the indentation of a script; empty lines and those that begin with #
 * are left out, but still count in the row numbers.
 */
#include "dialogue/script/ScriptRow.h"

#include "engine/base/Text.h"

namespace game {

std::pair<std::string, std::string> ScriptRow::entry() const {
    size_t colon = text.find(": ");
    return {text.substr(0, colon), colon == text.npos ? "" : text.substr(colon + 2)};
}

std::vector<ScriptRow> ScriptRow::read(const std::string& script, ScriptNotes& notes) {
    ScriptRow top;
    std::vector<ScriptRow*> open{&top}; // each the last one below the one before
    int number = 0;
    for (auto& line : Text::split(script, "\n")) {
        ++number;
        size_t indent = line.find_first_not_of(' ');
        std::string words = Text::trim(line);
        if (words.empty() || words[0] == '#') continue; // for whoever reads the script
        if (line[indent] == '\t') notes.error(number, "indent with blanks, not with tabs");
        while (open.size() > 1 && open.back()->indent >= indent) open.pop_back();
        // A list grows only when no row inside it is open any more, so the pointers in open stay
        // valid when its rows move.
        open.back()->below.push_back({number, indent, words, {}});
        open.push_back(&open.back()->below.back());
    }
    return std::move(top.below);
}

}
