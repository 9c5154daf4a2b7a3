/*
 * Reads comma-separated tables into rows of texts by key. readRecord() cuts one record off the
 * front of the text at each call; merge() maps the columns of the new header to the known
 * languages and fills the rows through that map, and load() does the same on a fresh table. Each
 * row keeps one text for each language, and find() falls back to the first.
 */
#include "core/i18n/StringTable.h"

#include "engine/base/Text.h"

namespace game {

namespace {

using Record = std::vector<std::string>;

// The next record; empty at the end. Blank lines are passed over.
Record readRecord(std::string_view& text) {
    while (!text.empty() && uint8_t(text[0]) < 0x20) text.remove_prefix(1);
    // The loop above also passes the line end where the last record stopped. Without its cast,
    // UTF-8 bytes could be negative and count as control characters.
    Record record;
    if (text.empty()) return record;
    std::string cell;
    bool isQuoted = false;
    size_t at = 0;
    for (; at < text.size(); ++at) {
        char c = text[at];
        if (c == '\\' && text.substr(at, 2) == "\\n") {
            cell += '\n';
            ++at;
        } else if (isQuoted) {
            if (c != '"') {
                if (c != '\r') cell += c;
            } else if (text.substr(at, 2) == "\"\"") {
                cell += '"';
                ++at;
            } else {
                isQuoted = false;
            }
        } else if (c == '"') {
            isQuoted = true;
            // Drops what stood before the quotation mark, such as a space behind the comma.
            cell.clear();
        } else if (c == ',') {
            record.push_back(std::exchange(cell, {}));
        } else if (c == '\n' || c == '\r') {
            break;
        } else {
            cell += c;
        }
    }
    // A record of one empty cell must not look like the end. An empty last cell behind others is
    // left out.
    if (!cell.empty() || record.empty()) record.push_back(std::move(cell));
    text.remove_prefix(at);
    return record;
}

}

bool StringTable::load(std::string_view csv) {
    StringTable table;
    if (!table.merge(csv)) return false;
    *this = std::move(table);
    return true;
}

bool StringTable::merge(std::string_view csv) {
    Record header = readRecord(csv);
    if (header.size() < 2) return false;

    size_t known = languages_.size();
    std::vector<size_t> columns;
    for (size_t i = 1; i < header.size(); ++i) {
        int found = indexOf(header[i]);
        // With English and Russian known, a header KEY,Russian,French gives columns 1 and 2.
        columns.push_back(found < 0 ? languages_.size() : found);
        if (found < 0) languages_.push_back(header[i]);
    }
    if (known > 0)
        for (auto& [key, texts] : texts_) texts.resize(languages_.size(), texts[0]);

    for (Record record = readRecord(csv); !record.empty(); record = readRecord(csv)) {
        if (record.size() < 2 || record[0].empty() || record[0] == header[0]) continue;
        auto& texts = texts_[record[0]];
        texts.resize(languages_.size());
        // A short row leaves the remaining texts as they were, but an empty cell within it
        // overwrites.
        for (size_t i = 1; i < std::min(record.size(), header.size()); ++i)
            texts[columns[i - 1]] = std::move(record[i]);
    }
    return true;
}

int StringTable::indexOf(std::string_view language) const {
    auto found = std::ranges::find(languages_, language);
    return found == languages_.end() ? -1 : int(found - languages_.begin());
}

// The pointer leads into the table and is good only until that changes.
const std::string* StringTable::find(const std::string& key, int language) const {
    auto found = texts_.find(key);
    if (found == texts_.end()) return nullptr;
    auto& texts = found->second;
    return &(language >= 0 && language < int(texts.size()) && !texts[language].empty() ? texts[language]
                                                                                       : texts[0]);
}

void StringTable::clear() {
    languages_.clear();
    texts_.clear();
}

}
