// A line of a script with what stands indented below it.
#pragma once

#include "dialogue/script/ScriptNotes.h"

namespace game {

struct ScriptRow {
    int number = 0; // in the file
    size_t indent = 0;
    std::string text = {};
    std::vector<ScriptRow> below = {};

    // "key: value"; without a value the text is the key.
    std::pair<std::string, std::string> entry() const;

    static std::vector<ScriptRow> read(const std::string& script, ScriptNotes& notes);
};

}
