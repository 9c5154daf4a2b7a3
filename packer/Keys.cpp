/*
 * Compares the keys of the tables with the strings that stand in quotes in the sources. quotedIn
 * gathers those strings, addWords adds the values of all tables, and check then walks each table.
 * No table may be checked before the words of all are in, as one can name the keys of another.
 */
#include "packer/Keys.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "packer/Parameters.h"
#include "packer/Yaml.h"

#include <filesystem>

namespace packer {

namespace {

using engine::Text;
using Names = std::set<std::string>;

// A remark, which may explain a key, reads none.
Names quotedIn(const std::string& folder) {
    Names quoted;
    // With this a missing folder gives an empty set instead of an exception, and checkKeys then
    // returns without a word.
    std::error_code isMissing;
    for (auto& file : std::filesystem::recursive_directory_iterator(folder, isMissing)) {
        std::ifstream in(file.path());
        for (std::string line; std::getline(in, line);) {
            if (line.find('"') == line.npos) continue;
            // Split at the quotes, odd parts are inside them and even ones outside. The character
            // '"' would turn this around, so it goes first. In f("gold"); // "old" the third part
            // holds the slashes, so only gold is taken; slashes inside quotes don't end the line.
            auto parts = Text::split(Text::replace(line, "'\"'", ""), "\"");
            for (size_t i = 0; i < parts.size(); ++i)
                if (i % 2)
                    quoted.insert(parts[i]);
                else if (parts[i].find("//") != std::string::npos)
                    break;
        }
    }
    return quoted;
}

void addWords(const Source& value, Names& words) {
    if (value.kind == Source::Kind::Word) words.insert(value.word);
    for (auto& one : value.list) addWords(one, words);
    for (auto& entry : value.map) addWords(entry.value, words);
}

// Some are put together, such as "maxProgress" with "IsPurchaser".
bool isRead(const std::string& key, const Names& names) {
    if (names.contains(key)) return true;
    // Cuts before each character that isn't a small letter: "maxProgressIsPurchaser" is tried as
    // "max" with the rest, then as "maxProgress" with "IsPurchaser". Both halves must be known.
    for (size_t i = 1; i < key.size(); ++i)
        if (!std::islower(key[i]) && names.contains(key.substr(0, i)) && names.contains(key.substr(i)))
            return true;
    return false;
}

void check(const Source& value, const Names& names, const KnownNames& known, Problems& problems) {
    // An unquoted word with a space is taken for two values, such as 3 4.
    if (!value.isQuoted && value.word.find(' ') != value.word.npos)
        problems.error(value.place, "a comma is missing in " + value.word);
    for (auto& one : value.list) check(one, names, known, problems);
    for (auto& [key, place, one] : value.map) {
        if (!isRead(key, names) && !Text::parse<int>(key) && !known.complaint("resources", key).empty())
            problems.error(place, "no code reads " + key +
                                      game::StringTools::didYouMean(key, {names.begin(), names.end()}));
        // Goes on below an unknown key too.
        check(one, names, known, problems);
    }
}

}

void checkKeys(const Files& files, const KnownNames& known, Problems& problems) {
    Names names = quotedIn(files.pathOf("../src"));
    if (names.empty()) return;
    std::vector<Source> tables{Parameters::read(files, problems)};
    for (auto& file : files.list("shipped/"))
        if (file.ends_with(".json") && "shipped/" + file != Parameters::name)
            tables.push_back(
                readYaml(files.readText("shipped/" + file), files.pathOf("shipped/" + file), problems));
    for (auto& table : tables) addWords(table, names); // events and others that the tables name themselves
    for (auto& table : tables) check(table, names, known, problems);
}

}
