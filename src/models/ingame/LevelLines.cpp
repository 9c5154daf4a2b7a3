/*
 * Takes a level's text apart once, in the constructor, and then hands out its lines by name.
 * Asking for a name marks it as used, so areGood() has to come after all the readers: it reports
 * the lines that nobody wanted. Errors go into the caller's list, and reading goes on after them.
 */
#include "models/ingame/LevelLines.h"

#include "engine/base/Text.h"

namespace game {

LevelLines::LevelLines(std::string_view text, std::vector<LevelText::Problem>& errors) : errors_(errors) {
    int number = 0;
    for (std::string line : Text::split(text, "\n")) {
        ++number;
        // A picture's row may have " #" among its signs, so a comment is cut off just where the
        // line has a colon too.
        if (size_t comment = line.find(" #"); comment != line.npos && line.find(':') != line.npos)
            line.resize(comment);
        if (line.starts_with('#') || Text::trim(line).empty()) continue;
        if (line[0] == ' ' || line[0] == '\t')
            (lines_.empty() ? error(number, "a picture stands below its name")
                            : lines_.back().picture.push_back({number, Text::trim(line)}));
        else if (size_t colon = line.find(':'); colon != line.npos)
            lines_.push_back(
                {number, Text::trim(line.substr(0, colon)), Text::trim(line.substr(colon + 1)), {}});
        else
            error(number, "wanted \"name: value\"");
    }
}

std::vector<const LevelLines::Line*> LevelLines::all(const std::string& name) {
    used_.insert(name);
    // The pointers stay good because lines_ doesn't change after the constructor.
    std::vector<const Line*> found;
    for (auto& line : lines_)
        if (line.name == name) found.push_back(&line);
    return found;
}

const LevelLines::Line* LevelLines::one(const std::string& name) {
    auto found = all(name);
    // The error goes to the second line, and the first is still returned so that reading can go
    // on.
    if (found.size() > 1) error(found[1]->number, name + " stands here twice");
    return found.empty() ? nullptr : found[0];
}

const LevelLines::Line* LevelLines::needed(const std::string& name) {
    auto* line = one(name);
    bool isEmpty = !line || line->value.empty();
    if (isEmpty) error(line ? line->number : 0, "a level has " + name);
    return isEmpty ? nullptr : line;
}

std::string LevelLines::word(const std::string& name) {
    auto* line = one(name);
    return line ? line->value : "";
}

// An unreadable value gives the fallback as a missing line does, but with an error.
int LevelLines::number(const std::string& name, int fallback) {
    auto* line = one(name);
    if (!line) return fallback;
    auto value = Text::parse<int>(line->value);
    if (!value) error(line->number, name + " is a whole number");
    return value.value_or(fallback);
}

bool LevelLines::areGood() {
    for (auto& line : lines_)
        if (!used_.contains(line.name)) error(line.number, "a level has no " + line.name);
    // The list may also hold what others have added, and that counts here too.
    return errors_.empty();
}

std::vector<std::string> LevelLines::pieces(const std::string& text, const char* separator) {
    std::vector<std::string> list;
    for (const std::string& piece : Text::split(text, separator))
        if (std::string trimmed = Text::trim(piece); !trimmed.empty()) list.push_back(trimmed);
    return list;
}

}
