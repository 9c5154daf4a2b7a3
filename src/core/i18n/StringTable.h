// Texts by key in several languages, read from comma-separated tables: a header KEY,English,Russian and a line a text.
// Quoted cells may hold commas, doubled quotation marks and line breaks; \n in a cell is a line break, too.
#pragma once

#include "core/game.h"

namespace game {

class StringTable {
public:
    // False, and nothing changes, when the text is no table.
    bool load(std::string_view csv);
    // Lays another table over this one. A new language shows the first one's texts until it has its own.
    bool merge(std::string_view csv);

    const std::vector<std::string>& languages() const { return languages_; }
    int indexOf(std::string_view language) const; // -1: not there
    // Falls back to the first language where the text is missing. Null for an unknown key.
    const std::string* find(const std::string& key, int language) const;
    void clear();

private:
    std::vector<std::string> languages_;
    std::unordered_map<std::string, std::vector<std::string>> texts_; // as many as there are languages
};

}
