/*
 * Reads the table in one pass over its characters; the first line that isn't empty becomes the
 * head, and later ones become rows of its width.
 */
#include "packer/Csv.h"

namespace packer {

Csv::Csv(std::string_view text, const std::string& name, Problems& problems) {
    // A UTF-8 byte order mark would otherwise become part of the first column's name.
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    int line = 1;
    for (size_t i = 0; i < text.size();) {
        Row row{Place(name, line), {""}};
        bool isQuoted = false, isEmpty = true;
        for (; i < text.size() && (isQuoted || text[i] != '\n'); ++i) {
            char c = text[i];
            if (c == '\n') ++line;
            // Skipped before isEmpty is cleared, so a blank line ending in \r\n still counts as
            // empty.
            if (c == '\r' && i + 1 < text.size() && text[i + 1] == '\n') continue;
            // Within quotes, "" gives one quote and does not close them.
            if (c == '"' && isQuoted && i + 1 < text.size() && text[i + 1] == '"')
                row.cells.back() += text[++i];
            else if (c == '"')
                isQuoted = !isQuoted;
            else if (c == ',' && !isQuoted)
                row.cells.emplace_back();
            else
                row.cells.back() += c;
            isEmpty = false;
        }
        ++i;
        ++line;
        if (isQuoted) problems.error(row.place, "a quote has no end");
        if (isEmpty) continue;
        if (head.empty()) {
            head = std::move(row.cells);
            continue;
        }
        if (row.cells.size() > head.size())
            problems.error(row.place, std::to_string(row.cells.size()) + " cells, the table has " +
                                          std::to_string(head.size()) + " columns");
        // Also cuts off the surplus cells reported above.
        row.cells.resize(head.size());
        rows.push_back(std::move(row));
    }
}

}
