/*
 * Checks names and texts while a script is read, notes what is wrong and hands the same string
 * back, so that a caller can check and assign in one go and reading goes on after a mistake.
 */
#include "dialogue/script/ScriptNotes.h"

namespace game {

const std::string& ScriptNotes::checkName(int row, const std::string& name) {
    bool isGood = !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
    });
    if (!isGood) error(row, "\"" + name + "\" is no name: small letters, digits and _ make one");
    return name;
}

const std::string& ScriptNotes::checkText(int row, const std::string& text) {
    if (text.empty()) error(row, "the text is missing");
    if (text.find_first_of("[]|<>") != text.npos)
        error(row, "a text can't have any of [ ] | < >: directions stand in lines of their own");
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
        size_t end = text.find('}', at);
        if (end == text.npos) {
            error(row, "} is missing");
            break;
        }
        // What stands between the braces is mentioned as it is, without checkName: "{a} and {b}"
        // gives two mentions, a and b.
        mention(Kind::Asked, text.substr(at + 1, end - at - 1), row);
    }
    if (std::ranges::count(text, '*') % 2) error(row, "the second * is missing: *word* stresses a word");
    return text;
}

}
